namespace LanternTiles;

/// <summary>Explains the rules, one page after the other.</summary>
public class HowToPlayView : Behaviour
{
    /// <summary>After the last page it goes slowly: one tap too many would press "Map" behind it.</summary>
    private const float EndTime = 0.34f;

    public List<Node> pages = [];

    /// <summary>One for each page; the lit one stands for the page that is shown.</summary>
    public List<Image> dots = [];
    public Picture dotOn = null!, dotOff = null!;
    public Button btnNext = null!, btnClose = null!;
    public Text txtNext = null!;

    /// <summary>The tiles on the pages.</summary>
    public List<Face> faces = [];

    private int page;

    public class Face
    {
        public MahjongImage tile = null!;
        public int id;
    }

    protected override void Started()
    {
        foreach (var face in faces)
            face.tile.init(face.id);
        ViewAction.press(btnNext, next);
        Get<ViewAction>()!.closeBy(btnClose);
        show(0);
    }

    protected override void Destroyed() => Game.getInstance().clearHowToPlayView();

    private void show(int index)
    {
        page = index;
        for (var i = 0; i < pages.Count; i++)
        {
            pages[i].IsActive = i == page;
            dots[i].Picture = i == page ? dotOn : dotOff;
        }
        txtNext.Value = LanguageMgr.getInstance().GetText(page == pages.Count - 1 ? Language.LanguageID.common_ok : Language.LanguageID.common_next);
    }

    private void next()
    {
        if (page == pages.Count - 1)
            Get<ViewAction>()!.closeInFixedTime(EndTime, null);
        else
            show(page + 1);
    }
}
