namespace LanternTiles;

/// <summary>
/// Offers a press of the back key to the screens, from the highest priority down and the latest first among equals,
/// until one of them takes it. A list that hangs open or a field that is typed in comes before them all.
/// </summary>
public class BackeyManager : Behaviour, IUpdate
{
    private static BackeyManager? __instance;

    private readonly List<BackeyHandler> lst = [];

    public static BackeyManager? getInstance() => __instance;

    protected override void Created() => __instance = this;

    public void Update()
    {
        if (Input.WasPressed(Key.Escape))
            handle();
    }

    public void registBackeyHandlerEvent(object target, BackeyHandler.BackKeyCb cb, int priority)
    {
        var after = lst.FindLastIndex(handler => handler.priority <= priority);
        lst.Insert(after + 1, new BackeyHandler(priority, target, cb));
    }

    public void unRegistBackeyHandlerEvent(object target) =>
        lst.RemoveAll(handler => ReferenceEquals(handler.target, target));

    public void handle()
    {
        if (Game.isLoadingScene)
            return; // leaves cover what the press would reach
        if (Input.IsTyping || Input.Selected?.Get<ChoiceList>() is { IsOpen: true })
        {
            Input.Selected = null;
            return;
        }
        // A callback may close views: they are no longer asked.
        foreach (var handler in lst.AsEnumerable().Reverse().ToArray())
        {
            if (lst.Contains(handler) && handler.cb())
                return;
        }
    }
}

public record BackeyHandler(int priority, object target, BackeyHandler.BackKeyCb cb)
{
    /// <summary>Returns true when it has handled the press.</summary>
    public delegate bool BackKeyCb();
}

public static class BackeyPriority
{
    /// <summary>Full screens.</summary>
    public const int MAIN_VIEW = 1;
    public const int SUB_VIEW = 1000;
    /// <summary>A dialog opened over a dialog.</summary>
    public const int SECOND_SUB_VIEW = 1001;
}
