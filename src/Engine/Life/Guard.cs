namespace LanternTiles.Engine;

/// <summary>Keeps faults small: an error in one callback is logged and ends only that callback, not those added after it.</summary>
public static class Guard
{
    public static void Call(Action? callbacks, object? caller = null)
    {
        foreach (var call in Delegate.EnumerateInvocationList(callbacks))
        {
            try
            {
                call();
            }
            catch (Exception error)
            {
                Log.Exception(error, caller?.GetType().Name);
            }
        }
    }

    public static void Call<T>(Action<T>? callbacks, T value, object? caller = null)
    {
        foreach (var call in Delegate.EnumerateInvocationList(callbacks))
        {
            try
            {
                call(value);
            }
            catch (Exception error)
            {
                Log.Exception(error, caller?.GetType().Name);
            }
        }
    }
}
