namespace LanternTiles;

/// <summary>Gives a node its order on screen. Each dialog that opens comes to lie over all that are open.</summary>
public class UIDepth : Behaviour
{
    public const int DIALOG_ORDER_DELTA = 1;
    public const int ORDER_CONTENT_BG = 100;
    public const int ORDER_CONTENT_EFFECT = 300;
    public const int baseDialogOrder = 1000;

    private static readonly OrderedDictionary<Node, int> dialogOrderLayerDic = [];

    public int order = ORDER_CONTENT_BG;

    /// <summary>Takes the next order above the open dialogs.</summary>
    public bool isDialog;

    /// <summary>The order counts from that of the nearest one above in the tree.</summary>
    public bool isRecieveParent;

    /// <summary>Leaves room above the dialogs below.</summary>
    public int extOrder;

    private UIDepth? parent;
    private int parentOrder;

    public int RealOrder => order + parentOrder;

    public static bool IsDialogOpen => dialogOrderLayerDic.Count > 0;

    public static int getMaxDialogOrderLayer() => dialogOrderLayerDic.Values.Append(baseDialogOrder).Max();

    /// <summary>The orders in use and the highest one, for developers.</summary>
    public static string Dump() => $"({string.Concat(dialogOrderLayerDic.Values.Select(used => $"{used},"))}{getMaxDialogOrderLayer()})";

    protected override void Started()
    {
        if (isDialog)
            dialogOrderLayerDic[Node] = order = getMaxDialogOrderLayer() + extOrder + DIALOG_ORDER_DELTA;
        UpdateParent(true);
    }

    protected override void Destroyed() => dialogOrderLayerDic.Remove(Node);

    /// <summary>Looks for the one above anew, after a move in the tree.</summary>
    /// <param name="recursion">Those below follow.</param>
    public void UpdateParent(bool recursion) => SetParent(Node.Parent?.GetAbove<UIDepth>(), recursion);

    public void SetParent(UIDepth? parent, bool recursion)
    {
        setParent(parent);
        applyOrder(recursion);
    }

    public void setParent(UIDepth? parent)
    {
        this.parent = parent;
        updateParentOrder();
    }

    public void updateParentOrder() => parentOrder = isRecieveParent && parent.Exists() ? parent.RealOrder : 0;

    public void applyOrder(bool recursion)
    {
        Node.SortingOrder = RealOrder;
        if (!recursion)
            return;
        foreach (var below in Node.Children.SelectMany(child => child.AllBelow<UIDepth>()))
            below.UpdateParent(false);
    }
}
