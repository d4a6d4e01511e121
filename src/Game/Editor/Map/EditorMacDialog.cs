namespace LanternTiles;

/// <summary>Asks for the name of a map to load or save, and tells it to whoever does that.</summary>
public sealed class EditorMacDialog : Behaviour
{
    public enum OPER_TYPE { LOAD = 1, SAVE }

    private readonly Button btnOK = null!, btnCancel = null!;
    private readonly TextField input = null!;
    private OPER_TYPE operType;

    public void init(OPER_TYPE type)
    {
        operType = type;
        btnOK.Node.GetBelow<Text>()!.Value = type == OPER_TYPE.LOAD ? "载入" : "保存";
    }

    protected override void Started()
    {
        btnOK.Clicked += () =>
        {
            var name = operType == OPER_TYPE.LOAD ? EventConfig.EDITOR.EDITOR_MAC_LOAD : EventConfig.EDITOR.EDITOR_MAC_SAVE;
            EventManager.GetInstance().DispachEvent(name, new EVTEditorLoadSave { path = $"{Assets.Folder}/mission/{input.Text}.json" });
            Node.IsActive = false;
        };
        btnCancel.Clicked += () => Node.IsActive = false;
    }
}
