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

    /// <summary>Draws its pictures ahead, so that none holds up the frame that first shows it. For workers.</summary>
    /// <param name="scale">How large they will be on the design canvas, compared with their native size.</param>
    public void Prepare(float scale = 1)
    {
        var bodies = Body.Skins.SelectMany(skin => skin.Looks).SelectMany(looks => looks).Select(look => look.Now);
        foreach (var picture in bodies.Concat(Movements.SelectMany(movement => movement.Pieces).Select(piece => piece.Picture)).Distinct())
            picture?.Prepare(scale);
    }

    internal Body Body { get; }
    internal Movement[] Movements { get; }

    internal Movement? Find(string movement) => movements.GetValueOrDefault(movement);
}
