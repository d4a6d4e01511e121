namespace LanternTiles.Engine;

/// <summary>Keeps faults small: an error in one callback is logged and ends only that callback.</summary>
public static class Guard
{
    public static void Call(Action? call, object? caller = null)
    {
        try
        {
            call?.Invoke();
        }
        catch (Exception error)
        {
            Log.Exception(error, caller?.GetType().Name);
        }
    }

    public static void Call<T>(Action<T>? call, T value, object? caller = null)
    {
        try
        {
            call?.Invoke(value);
        }
        catch (Exception error)
        {
            Log.Exception(error, caller?.GetType().Name);
        }
    }
}
