namespace LanternTiles;

/// <summary>The tutorial.</summary>
public partial class Guide : Behaviour
{
    public bool isGuidePlaying() => false; // TODO

    // What a view tells the tutorial, which may then show its next step below the parent. TODO: all of it

    /// <summary>Starts the tutorial of a level, or of an occasion, when it is due.</summary>
    public bool deal(LevelInfo levelInfo, int viewIndex, Node parent, int materialId = -1) => false;
    public bool deal(SpecialTrigger trigger, int viewIndex, Node parent, int materialId = -1) => false;

    /// <summary>False: the step forbids taking that tile.</summary>
    public bool dealSelect_MJ(Int3 pos, int viewIndex, Node parent, int materialId = -1) => true;
    public void dealClickAnyMJ(Int3 pos, int viewIndex, Node parent, int materialId = -1) { }
    public void dealClickAnyWhere(int viewIndex, Node parent, int materialId = -1) { }
    public void dealClickUI(string id, int viewIndex, Node parent, int materialId = -1) { }
    public void deal_USE_HAMMER(int viewIndex, Node parent, int materialId = -1) { }
    public void dealMJ_AREA_DISPEL(List<MahjongUnit2D> mjs, int viewIndex, Node parent, int materialId = -1) { }
    public void dealMJ_DISPEL(int viewIndex, Node parent, int materialId = -1) { }
    public void dealRuneDispel(int viewIndex, Node parent, int materialId = -1) { }
    public void dealSpriteRelease(int viewIndex, Node parent, int materialId = -1) { }
    public void dealGenerate_MJ(int viewIndex, Node parent, int materialId = -1) { }
    public void dealShowGoalView(int viewIndex, Node parent, int materialId = -1) { }
    public void dealGameStart(int viewIndex, Node parent, int materialId = -1) { }
    public void dealLevelWin(int viewIndex, Node parent, int materialId = -1) { }

    /// <summary>Forgets the step that waits for something.</summary>
    public void resetCurrentTrigger() { }
}
