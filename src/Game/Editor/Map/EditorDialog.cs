/*
 * Shows a title, a message and two labelled buttons, and hands the choice to a callback as true or
 * false, after the dialog has begun to destroy its node.
 */
namespace LanternTiles;

/// <summary>A question of the editor with two answers.</summary>
public sealed class EditorDialog : Behaviour
{
    private readonly Text txtTitle = null!, txtContent = null!;
    private readonly Button btnOK = null!, btnCancel = null!;
    private Action<bool>? action;

    public void init(string title, string message, string ok, string cancel, Action<bool> callback)
    {
        (txtTitle.Value, txtContent.Value) = (title, message);
        (btnOK.Node.GetBelow<Text>()!.Value, btnCancel.Node.GetBelow<Text>()!.Value) = (ok, cancel);
        // Read only when a button is clicked, so init may come before or after Started.
        action = callback;
    }

    public void close() => Node.Destroy();

    protected override void Started()
    {
        btnOK.Clicked += () => answer(true);
        btnCancel.Clicked += () => answer(false);
    }

    private void answer(bool isOk)
    {
        close(); // whatever comes of the answer
        action?.Invoke(isOk);
    }
}
