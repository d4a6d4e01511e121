using System.Numerics;

namespace LanternTiles;

/// <summary>Stands over the button of a booster that can be had for a video or for coins.</summary>
public class ItemVideoPanel : Behaviour
{
    private const float Margin = 10;

    /// <summary>What stands over the button.</summary>
    public Node bg = null!;
    public VideoButton btnFree = null!;
    public Button btnBuy = null!;
    public Text costTxt = null!;

    /// <param name="position">On screen. The panel stays within its sides.</param>
    public void SetPosition(Vector2 position)
    {
        var side = bg.Size.X / 2 + Margin;
        bg.WorldPosition = position with { X = Math.Clamp(position.X, side, Screen.Size.X - side) };
    }

    public void updateView(int cost, Action freeCallBack, Action exchangeCallBack)
    {
        costTxt.Value = $"{cost}";
        btnFree.updateWifiNode();
        btnFree.Chosen = () => choose(freeCallBack);
        btnBuy.Clicked = null; // the panel may still stand from the last time
        ViewAction.press(btnBuy, () => choose(exchangeCallBack));
    }

    protected override void Started() => Get<ViewAction>()!.closeBy();

    private void choose(Action answer)
    {
        if (Get<ViewAction>()!.isClosing)
            return; // while the game looked for a video the player has chosen something else
        close();
        answer();
    }

    public void close() => Get<ViewAction>()!.close();
}
