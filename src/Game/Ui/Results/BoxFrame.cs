namespace LanternTiles;

/// <summary>A box with rewards, and below it what it costs.</summary>
public class BoxFrame : Behaviour
{
    public Puppet goAnim = null!;

    /// <summary>The light of the opening.</summary>
    public Particles goEffect = null!;

    /// <summary>Both ways to pay.</summary>
    public Node goBuyInfo = null!;
    public VideoButton btnBuy = null!;
    public Button btnCoinBuy = null!;
    public Text coinNum = null!;

    /// <summary>The box itself, its price and its video button do the same.</summary>
    public void AddClickListener(Action call)
    {
        Get<Button>()!.Clicked += () =>
        {
            if (btnBuy.Node.IsActiveInTree)
                btnBuy.Get<Button>()!.Click(); // it answers also while there is no video
            else
                call();
        };
        btnCoinBuy.Clicked += call;
        btnBuy.Chosen = call;
    }

    /// <param name="isForSale">The first box is free, and an open one has been paid.</param>
    /// <param name="coin">The price; 0 for a video.</param>
    public void updateBoxBtn(bool isForSale, int coin)
    {
        goBuyInfo.IsActive = isForSale;
        btnCoinBuy.Node.IsActive = coin > 0;
        btnBuy.Node.IsActive = coin <= 0;
        coinNum.Value = $"{coin}";
        if (isForSale && coin <= 0)
            btnBuy.updateWifiNode();
    }

    public void playBoxAppear()
    {
        Node.IsActive = true;
        goAnim.Play("animation", loops: false);
        goAnim.Queue("auto", loops: true);
    }

    public void playBoxOpen()
    {
        goAnim.Play("animation2", loops: false);
        goEffect.Node.IsActive = true;
        goEffect.Node.Destroy(goEffect.Length);
    }
}

/// <summary>One kind of reward and how much of it.</summary>
public class RewardItem : Behaviour
{
    public Image icon = null!;
    public Text textNum = null!;

    public void init(Player.PROP_KEY id, int num)
    {
        textNum.Value = Player.isInfiniteProp(id) ? $"{num / 60}m" : $"{num}";
        if (Game.getInstance().getRewardItemSprite(id) is { } sprite)
            icon.Picture = sprite;
        else
            Util.LogF(LogLevel.Error, "unexist reward res: {0}", id);
    }
}
