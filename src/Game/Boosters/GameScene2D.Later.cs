using System.Numerics;

namespace LanternTiles;

// What bosses, pets, buffs and dessert time will supply: names and places stand, the answers are neutral.
public partial class GameScene2D
{
    public enum BuffTrigger { Attr, GameStart, UseItem, UsePetSkill, CreateItem, NegativeDispose, FailGames, NegativeDispose1 }

    /// <summary>The level has a boss.</summary>
    public bool hasBoss;
    public bool isInBossTime, isBossMode2;
    public bool isTriggerDT2;
    public bool isInDessertTime;

    private void playAttackBoss(Vector2 pos, int damage) { } // TODO: a light flies from there and hurts the boss
    private void checkDoVibrate() { } // nothing vibrates on a desktop
    private bool isDoubleScore() => false; // TODO: the pet skill of that name works

    /// <summary>Sets the boss up and deals his board; the normal one follows by itself. False without a boss.</summary>
    private bool tryStartBoss() => false; // TODO

    /// <summary>Applies the buffs that work on an occasion, then calls one of the two.</summary>
    public void TriggerBuff(BuffTrigger trigger, bool isLock, Action? buffCb, Action? noBuffCb) => noBuffCb?.Invoke(); // TODO

    public enum Buff { TipsNumAdd = 4, HammerNumAdd = 5 } // TODO: the others

    /// <summary>What a lasting buff of that kind adds in this level.</summary>
    private int getBuffNum(Buff buff) => 0; // TODO

    private void InitBuffPool(LevelInfo levelInfo) { } // TODO: the buffs of this level

    /// <summary>Whether buffs work on an occasion, and which, as text.</summary>
    private bool checkTriggerBuff(BuffTrigger trigger, out string ids)
    {
        ids = "";
        return false; // TODO
    }

    private void showBuffGameStartAnim(string ids, Action closeCb) => closeCb(); // TODO: the view buffGameStartAnim
    private void addDeseertTime(float dur) { } // TODO: dessert time goes on longer

    // The end of a level. TODO: all of it
    public Tween? bgmTween;
    public Puppet goWitchAnim = null!;
    private void hideHelperEffects() { }
    private void forceCloseFreeout() { }
    private void setBossEffectEnable(bool isShown) { }

    /// <summary>The witch goes; then the level is won.</summary>
    private void playWinBoss() => win();
    private void playBossWin() { }
    private void destroyEnergyPrivilegeView() { }

    // The pet. TODO: all of it
    public LuaBehaviour? petSkillButton;
    public bool isNeedPetFirstStarGuide;
    private bool isPetSkillUse() => false;
    private void showPetSkillUseView(Action useCb, Action cancelCb) => cancelCb();

    /// <summary>Starts the pet's skill. One that only doubles the points has to look whether the game is over.</summary>
    /// <param name="cancelCb">Called when the player doesn't use it after all.</param>
    private void startPetSkill(Action cancelCb) { }

    private void registerNegatives() { } // TODO: ice, rocks and armour can be broken by a negative removal

    /// <param name="skillId">A pet's skill.</param>
    public void handleSkill(int skillId) { } // TODO
    public void cancelSkill(bool isManual) { } // TODO: the pet skill that waits for its target
    private void forceCloseDessert() { } // TODO

    /// <summary>Dessert time begins.</summary>
    private void handleWand()
    {
        // TODO: dessert time. Without it the board only goes on, which waited since the tile of the wand was taken.
        isAnimPause = false;
        unlockTouch("handleWand");
        checkGameOver(false)?.Invoke();
    }

    /// <summary>Pairs of tiles that each item turns into its own.</summary>
    private readonly Dictionary<Player.PROP_KEY, int> replaceItemNums = new() { [Player.PROP_KEY.K_TABLET_DESSERT] = 6 }; // TODO: the others
    private readonly List<MahjongUnit2D> replacedItemMjs = [];

    /// <summary>Turns tiles of the board into item tiles, so many for each item, and gives them.</summary>
    private List<MahjongUnit2D> replaceItemMJ_New(Dictionary<Player.PROP_KEY, int> needReplaceItemNums, bool ignoreSprite) => []; // TODO

    // The opening. TODO: all of it
    private void checkDT2Trigger() { }
    private void initDT2Poss(MahjongLayout layout) { }
    private void addDT2s() { }
    private void handlePreGameReplaceItem() { }
    public bool isForceUseTorch() => false;
    public bool isUseTorch() => false;
    private void setTorch() { }
    private void handleTorch(Action cb) => cb();
    private void addPlayWandStartToastAnim(Sequence s, BaseUnit2D target) { }
    private void addPlayWandStartAnim(Sequence s, BaseUnit2D target) { }
    private void tryRewardStreak(Sequence s) { }
    private void tryAddReplaceItemAnim(Sequence s, bool isOld) { }
    private void tryAddStartWitchBossAnim(Sequence s) { }
    private void tryPlayStreakMaxAnim(Action cb) => cb();
    private void tryDoPetEnergyPrivilegeAnim(Action cb) => cb();
    private void tryShowBuffChooseView(Action cb) => cb();
    private void checkDoPetFirstEnergyFull() { }

    // Taps. TODO: all of it
    public bool isDT2Free, isDT2Anim;
    public int dt2UseTimes = 5;
    public float dt2AnimTime = 1.6f;

    /// <summary>A tap takes a tile with its partner, wherever that one lies.</summary>
    public bool isInDessertTime2;
    private void tryLeaveDT2() { }

    /// <summary>The chosen pet skill takes the tile as its target.</summary>
    private bool checkDoSkillPointer(MahjongUnit2D mj) => false;

    /// <summary>Some tile stands where icing was placed.</summary>
    /// <param name="hasArmour">Or armour.</param>
    private bool isTriggerNegativeDispose(List<MahjongUnit2D> mjs, out bool hasArmour) => hasArmour = false;

    // Removals. TODO: all of it
    private readonly List<AttachManager> attachManagers = [];
    private bool isStartBossTime;

    /// <summary>Boss time is on its way.</summary>
    private bool isWillStartBossTime => isStartBossTime && !isInBossTime;
    private bool isBossDead() => false;
    private bool isMagicMJ(MahjongUnit2D mj) => false;

    /// <summary>Gives the damage.</summary>
    private int attackBoss(int combo) => 0;
    private void playBossAttackedHPAnim(int damage) { }
    private void addMagicEnergy(int magicEnergy, float delay) { }
    private void brealBossSkill() { }
    private bool checkEnterBossTime(List<MahjongUnit2D> mjs) => false;
    private void doEnterBoss() { }
    private void DoBossTurn(Sequence? s) { }

    /// <summary>The second dessert time begins: its mark was on one of the positions.</summary>
    private bool checkDT2(IEnumerable<Int3> positions) => false;

    /// <summary>Works out the desserts; false when no order was found for them.</summary>
    private bool getDessertShuffleResult() => false;
    private void doDT2() { }
    private void DoFreeOutTurn(Sequence? s, bool isItem) { }
    private void setPetEnergy() { }
    private void checkDoPetFirstStarGuide() { }
    private void checkDoPetUseTips() { }

    /// <summary>Things of one kind that ride tiles and work for some turns.</summary>
    public abstract class AttachManager
    {
        public virtual void OnBreak(BreakParam param) { }
        public virtual void OnDelayTurn() { }
        public virtual void OnMove(MoveParam param) { }
        public virtual void UnattachAll() { }
    }
}

/// <summary>Something that rides a tile and counts the turns.</summary>
public abstract class UnitAttachment : Behaviour
{
    /// <summary>Its turns are over.</summary>
    public bool IsFinished { get; set; }

    public virtual void Reset() { }
    public virtual void Restart() { }
    public virtual void Unattach() { }
    public virtual void SetMaxCountDown(int turns) { }

    /// <summary>One turn less.</summary>
    public virtual void UpdateCountDown() { }
    public virtual void UpdateCountDown(int turns) { }
}
