namespace LanternTiles.Engine;

/// <summary>A puppet file: what a puppet is made of, and its movements. How it is written: see notation.md beside this file.</summary>
public sealed class PuppetData
{
    private readonly Dictionary<string, Movement> movements;

    internal PuppetData(string file, Body body, IEnumerable<Movement> movements)
    {
        File = file;
        Body = body;
        Movements = [.. movements];
        this.movements = Movements.ToDictionary(movement => movement.Name);
    }

    public string File { get; }
    public IEnumerable<string> MovementNames => Movements.Select(movement => movement.Name);
    public IEnumerable<string> SkinNames => Body.Skins.Select(skin => skin.Name);

    internal Body Body { get; }
    internal Movement[] Movements { get; }

    internal Movement? Find(string movement) => movements.GetValueOrDefault(movement);
}
