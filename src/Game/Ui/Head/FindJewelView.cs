namespace LanternTiles;

/// <summary>Tells at the start that the level holds a jewel.</summary>
public class FindJewelView : Behaviour
{
    private const int Qualities = 4;

    public Puppet goAnim = null!;
    public Text txtTips = null!;

    public void init(JewelConfigUnit cfg)
    {
        goAnim.Skin = $"t{cfg.Quality}";
        goAnim.Play("animation", loops: false); // its first picture is the jewel at rest
        goAnim.IsFrozen = true;
        if (cfg.Quality is > 0 and <= Qualities)
            LanguageMgr.getInstance().ApplyLanguage(txtTips, $"game_findJewel_content{cfg.Quality}");
    }
}
