using System.Numerics;

namespace LanternTiles;

/// <summary>The tutorial.</summary>
public partial class Guide : Behaviour
{
    public bool isGuidePlaying() => false; // TODO

    /// <summary>The tutorial of a level is due in this view, and not yet begun.</summary>
    public bool shouldDealGuide(LevelInfo levelInfo, int viewIndex, Node parent, int materialId = -1) => false; // TODO

    // What a view tells the tutorial, which may then show its next step below the parent. TODO: all of it

    /// <summary>Starts the tutorial of a level, or of an occasion, when it is due.</summary>
    public bool deal(LevelInfo levelInfo, int viewIndex, Node parent, int materialId = -1) => false;
    public bool deal(SpecialTrigger trigger, int viewIndex, Node parent, int materialId = -1) => false;

    /// <summary>The occasion explains an item that is still locked at this level.</summary>
    public bool hasGuide(SpecialTrigger trigger, int chapterId, int missionId, int viewIndex, Node parent, int materialId = -1) => false;

    /// <summary>Unlocks that item and starts the tutorial.</summary>
    public bool deal(SpecialTrigger trigger, int chapterId, int missionId, int viewIndex, Node parent, int materialId = -1) => false;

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
    public void dealGoblinCatch(int viewIndex, Node parent, int materialId = -1) { }
    public void dealGenerate_MJ(int viewIndex, Node parent, int materialId = -1) { }
    public void dealShowGoalView(int viewIndex, Node parent, int materialId = -1) { }
    public void dealGameStart(int viewIndex, Node parent, int materialId = -1) { }
    public void dealLevelWin(int viewIndex, Node parent, int materialId = -1) { }

    /// <summary>Darkens the screen but for a place on it.</summary>
    public void showMaskView(Vector2 size, Vector2 pos, Node parent, float a) { }

    /// <summary>A hand points at a place on the screen.</summary>
    public void showGuideFinger(Vector2 pos, Node parent) { }

    /// <summary>Forgets the step that waits for something.</summary>
    public void resetCurrentTrigger() { }
}
