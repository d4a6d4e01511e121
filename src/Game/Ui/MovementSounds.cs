namespace LanternTiles;

/// <summary>What is heard when the puppet of this node begins a movement.</summary>
public class MovementSounds : Behaviour
{
    public List<MovementSound> sounds = [];

    protected override void Created() => Get<Puppet>()!.Began += movement =>
    {
        foreach (var one in sounds.FindAll(one => one.movement == movement))
            AudioManager.getInstance().PlayEffect(one.sound, one.at);
    };
}

public class MovementSound
{
    public string movement = "", sound = "";

    /// <summary>Seconds into the movement.</summary>
    public float at;
}
