using static LanternTiles.GameBuffSys;

namespace LanternTiles;

/// <summary>The charms of a level, which files call buffs. They work one after the other when their occasion comes.</summary>
public sealed class Charms(GameScene2D board)
{
    private List<BuffPoolUnit> buffPoolList = [];

    /// <summary>What waits for a charm: the tiles of each removal, and the hammer.</summary>
    private readonly HashSet<object> waiting = [];

    private static Game game => Game.getInstance();

    /// <summary>Tiles were taken for which a charm strikes as soon as they have gone. Until then no loss counts.</summary>
    public bool IsDue => waiting.Count > 0;

    /// <summary>To be called at the start of a level and of play, as the player may have chosen one more meanwhile.</summary>
    public void InitBuffPool(LevelInfo levelInfo)
    {
        buffPoolList = [.. GetBuffs(levelInfo)];
        Cancel();
    }

    /// <summary>Adds one that was just collected.</summary>
    public void addBuffInPool(int poolId)
    {
        if (getUnitById(poolId) is { } buff && !buffPoolList.Contains(buff))
            buffPoolList.Add(buff);
    }

    /// <summary>What a lasting charm of that kind adds in this level.</summary>
    public int getBuffNum(Buff buff) => buffPoolList.Find(unit => unit.buff == buff) is { } lasting ? Read(lasting).GetNextInt(0) : 0;

    private static StringParser Read(BuffPoolUnit buff) => StringParser.CreateParser(buff.buffParam);

    // --- Their occasions

    private bool checkTriggerBuff(BuffTrigger trigger) => buffPoolList.Exists(buff => buff.buffTrigger == trigger);

    /// <summary>Applies the charms that work on an occasion, then calls one of the two.</summary>
    /// <param name="isLock">No tap counts meanwhile.</param>
    public void TriggerBuff(BuffTrigger trigger, bool isLock, Action? finishCb, Action? noBuffCb)
    {
        var buffs = buffPoolList.FindAll(buff => buff.buffTrigger == trigger);
        if (buffs.Count == 0)
        {
            noBuffCb?.Invoke();
            return;
        }
        Util.Log($"TriggerBuff count = {buffs.Count} trigger = {trigger}");
        doNext(0);

        void doNext(int index)
        {
            if (index < buffs.Count)
            {
                doBuffEffect(buffs[index], () => doNext(index + 1), isLock);
                return;
            }
            board.tryHelp(); // the charms may have changed tiles that a hint shows
            finishCb?.Invoke();
        }
    }

    /// <summary>What follows when the player has taken tiles with icing or armour. To be asked while these still stand.</summary>
    public Action buffsAfterRemoval(params List<MahjongUnit2D> mjs)
    {
        var hasIcing = isTriggerNegativeDispose(mjs, out var hasArmour);
        if (hasIcing && checkTriggerBuff(BuffTrigger.NegativeDispose) || hasArmour && checkTriggerBuff(BuffTrigger.NegativeDispose1))
            waiting.Add(mjs);
        if (!hasIcing)
            return () => ArmourBuff(isLock: true);
        Action next = () => ArmourBuff(isLock: false);
        return () => TriggerBuff(BuffTrigger.NegativeDispose, false, next, next);

        void ArmourBuff(bool isLock)
        {
            if (hasArmour)
                TriggerBuff(BuffTrigger.NegativeDispose1, isLock, end, end);
            else
                end();
        }

        void end() => endCharm(mjs);
    }

    /// <summary>
    /// The hammer is about to take tiles. True when icing was placed there and a charm works then: the charm waits for the last
    /// blow.
    /// </summary>
    public bool AwaitHammer(List<MahjongUnit2D> mjs)
    {
        if (!isTriggerNegativeDispose(mjs, out _) || !checkTriggerBuff(BuffTrigger.NegativeDispose))
            return false;
        waiting.Add(board.hammer);
        return true;
    }

    /// <summary>Called when the hammer has ended and the level goes on.</summary>
    public void FollowHammer(Action? finishCb) => TriggerBuff(BuffTrigger.NegativeDispose, true, finishCb + (() => endCharm(board.hammer)), null);

    /// <summary>Called when the level has ended before a charm could strike.</summary>
    public void Cancel() => waiting.Clear();

    /// <summary>Some tile stands where icing was placed.</summary>
    /// <param name="hasArmour">Or armour.</param>
    private bool isTriggerNegativeDispose(List<MahjongUnit2D> mjs, out bool hasArmour)
    {
        hasArmour = mjs.Exists(mj => board.layoutInfo.allArmours.ContainsKey(mj.Pos));
        return mjs.Exists(mj => board.layoutInfo.allIcings.ContainsKey(mj.Pos));
    }

    /// <summary>The charm has struck or found nothing: now a loss counts, unless others still wait.</summary>
    private void endCharm(object waited)
    {
        if (waiting.Remove(waited))
            board.checkGameOver(false)?.Invoke();
    }

    // --- What they do

    private void doBuffEffect(BuffPoolUnit unit, Action next, bool isLock)
    {
        Util.Log($"doBuffEffect poolId = {unit.id} trigger = {unit.buffTrigger} buff = {unit.buff}");
        switch (unit.buff)
        {
            case Buff.RandomItem:
                doRandomItemBuff(unit, next, isLock);
                return;
            case Buff.RandomDessert:
                doRandomDessertBuff(unit, next);
                return;
            case Buff.ChangeRockToBubble:
                doChangeRockToBubble(unit, next);
                return;
            case Buff.GameStartUseTorch when board.hasUseTorchItem:
                game.player.returnStakes(Player.PROP_KEY.K_ITEM_TORCH); // the player has lit his own before he chose the charm
                next();
                return;
            case Buff.GameStartUseTorch:
                tellOfBuff(unit);
                board.handleTorch(next);
                return;
            case Buff.NegativeDispose when board.DisposelNegative(Read(unit).GetNextInt(2), isOnlyNegative: true, next):
                tellOfBuff(unit);
                return;
        }
        if (doQuickBuff(unit))
            tellOfBuff(unit);
        next();
    }

    /// <summary>Does what takes no time. False when it has no effect.</summary>
    private bool doQuickBuff(BuffPoolUnit unit)
    {
        switch (unit.buff)
        {
            case Buff.ReducePetSkillEnergy:
                return board.tellPet("reduceNeedEnergy", "reduceDiscount", Read(unit).GetNextInt(0));
            case Buff.AddPetSkillEnergy:
                return board.addPetEnergy(Read(unit).GetNextInt(0));
            case Buff.RandomLevelItem:
                return doRandomLevelBuff(unit);
            case Buff.CreateSameItem or Buff.TipsNumAdd or Buff.HammerNumAdd:
                Util.LogF(LogLevel.Error, "doBuffEffect invalid: {0}", unit.id);
                return false;
            default:
                return false;
        }
    }

    /// <summary>Tells of a charm that has had an effect.</summary>
    private void tellOfBuff(BuffPoolUnit buff) => board.notices.Add(() =>
    {
        var view = CharmChoice.openBuffView("buffGameIngAnim", board.top);
        view?.doLuaFunction("updateView", $"{buff.id}");
        return view?.Node;
    });

    /// <summary>Tiles that a charm may change.</summary>
    private static bool isChangedByBuffs(MahjongUnit2D mj) =>
        !(GameConfig.isItemReplacedDessertMJ(mj.id) || GameConfig.isDessert(mj.id) || GameConfig.isRock(mj.id)
            || GameConfig.isItem(mj.id) || GameConfig.isRune(mj.id) || GameConfig.isBubble(mj.id));

    /// <summary>Some pairs for a charm, or none when chance is against it.</summary>
    /// <param name="param">Stands at the number of pairs; a chance in percent may follow.</param>
    private List<MahjongUnit2D> drawPairs(StringParser param)
    {
        var pairs = param.GetNextInt(0);
        return param.GetNextInt(100) >= Util.Random(1, 101) ? getSurfacePairMJ(board.mjCommonList.FindAll(isChangedByBuffs), pairs) ?? [] : [];
    }

    /// <summary>At most n pairs, those with tiles on top first.</summary>
    internal List<MahjongUnit2D>? getSurfacePairMJ(IReadOnlyList<MahjongUnit2D> mjList, int n)
    {
        if (n <= 0 || mjList.Count == 0)
            return null;
        var surface = board.getSurfaceMjExcept(null, mjList);
        var pairs = new List<MahjongUnit2D>();
        foreach (var mj in surface.Concat(mjList))
        {
            if (pairs.Count >= 2 * n)
                break;
            if (!pairs.Contains(mj) && (board.getPairMJExcept(mj, pairs, surface) ?? board.getPairMJExcept(mj, pairs, mjList)) is { } partner)
                pairs.AddRange([mj, partner]);
        }
        return pairs;
    }

    /// <summary>Pairs become item tiles, each of its own kind.</summary>
    private void doRandomItemBuff(BuffPoolUnit unit, Action next, bool isLock)
    {
        int[] items = [(int)GameConfig.ITEM_TABLET.TIPS, (int)GameConfig.ITEM_TABLET.DASH, (int)GameConfig.ITEM_TABLET.HAMMER];
        var param = Read(unit);
        int[] weights = [.. items.Select(_ => param.GetNextInt(0))];
        var mjs = drawPairs(param);
        if (mjs.Count == 0)
        {
            next();
            return;
        }
        tellOfBuff(unit);
        if (isLock)
            board.lockTouch("doRandomItemBuff");
        foreach (var mj in mjs)
            board.changeFace(mj, items[Util.RandomIndex(weights)]);
        board.After(0.2f, () =>
        {
            if (isLock)
                board.unlockTouch("doRandomItemBuff");
            if (unit.buffTrigger == BuffTrigger.CreateItem)
                next();
            else
                TriggerBuff(BuffTrigger.CreateItem, isLock, next, next);
        });
    }

    private void doRandomDessertBuff(BuffPoolUnit unit, Action next)
    {
        var mjs = drawPairs(Read(unit));
        if (mjs.Count == 0)
        {
            next();
            return;
        }
        tellOfBuff(unit);
        board.changeListToOtherMj(mjs, (int)GameConfig.ITEM_REPLACE_DESSERT.Candy, next);
    }

    /// <summary>The player gets boosters that last for this level. A second torch would be of no use.</summary>
    private bool doRandomLevelBuff(BuffPoolUnit unit)
    {
        Player.PROP_KEY[] items =
            [Player.PROP_KEY.K_LEVEL_ITEM_TIPS, Player.PROP_KEY.K_LEVEL_ITEM_TORCH, Player.PROP_KEY.K_LEVEL_ITEM_HAMMER, Player.PROP_KEY.K_LEVEL_ITEM_SHUFFLE];
        var param = Read(unit);
        int[] weights = [.. items.Select(_ => param.GetNextInt(0))];
        if (board.hasUseTorchItem || buffPoolList.Exists(other => other.buff == Buff.GameStartUseTorch))
            weights[Array.IndexOf(items, Player.PROP_KEY.K_LEVEL_ITEM_TORCH)] = 0;
        if (weights.Sum() == 0)
            return false;
        game.player.addItemNum(items[Util.RandomIndex(weights)], param.GetNextInt(1), Player.PCR.BuffPool);
        return true;
    }

    /// <summary>The rocks of the highest layer break.</summary>
    private void doChangeRockToBubble(BuffPoolUnit unit, Action next)
    {
        var rocks = board.mjRockList.FindAll(rock => rock.Pos.y == board.mjRockList.Max(other => other.Pos.y));
        if (rocks.Count == 0)
        {
            next();
            return;
        }
        tellOfBuff(unit);
        var breaking = new Sequence();
        board.AddRockBreakEffect(breaking, rocks);
        board.Play(breaking.AppendCallback(() => board.handleDispelExtNew(rocks, isForceSkipTurn: true, useSelfAnim: true, finishCb: next)));
    }
}

public partial class GameScene2D
{
    public Charms charms => field ??= new(this);
}
