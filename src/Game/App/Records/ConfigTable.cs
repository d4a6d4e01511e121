namespace LanternTiles;

/// <summary>A configuration record that checks and completes itself right after it was read.</summary>
public interface IInitable
{
    void init();
}

/// <summary>A configuration record that is one list. An empty one is reported and serves as it is.</summary>
public abstract class ConfigTable<T>(string name) : IInitable
{
    public T[] data = [];

    public virtual void init()
    {
        if (data.Length == 0)
            Log.Error($"invalid {name}");
    }
}

/// <summary>A table of which the first entry is in force. Without a new one the last stays.</summary>
public abstract class OverallTable<T>(string name) : ConfigTable<T>(name) where T : class
{
    public T? Unit { get; private set; }

    public override void init()
    {
        base.init();
        Unit = data.FirstOrDefault() ?? Unit;
    }
}
