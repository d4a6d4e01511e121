using static LanternTiles.GameBuffSys;

namespace LanternTiles;

// The buffs of the level work one after the other when their occasion comes.
public partial class GameScene2D
{
    private List<BuffPoolUnit> buffPoolList = [];

    /// <summary>Tiles were taken for which one strikes as soon as they have gone.</summary>
    private bool isCharmDue;

    private void InitBuffPool(LevelInfo levelInfo) => buffPoolList = [.. GetBuffs(levelInfo)];

    /// <summary>Adds one that was just collected.</summary>
    private void addBuffInPool(int poolId)
    {
        if (getUnitById(poolId) is { } buff && !buffPoolList.Contains(buff))
            buffPoolList.Add(buff);
    }

    /// <summary>What a lasting buff of that kind adds in this level.</summary>
    private int getBuffNum(Buff buff) => buffPoolList.Find(unit => unit.buff == buff) is { } lasting ? Read(lasting).GetNextInt(0) : 0;

    private static StringParser Read(BuffPoolUnit buff) => StringParser.CreateParser(buff.buffParam);

    /// <summary>Whether buffs work on an occasion.</summary>
    private bool checkTriggerBuff(BuffTrigger trigger) => buffPoolList.Exists(buff => buff.buffTrigger == trigger);

    /// <summary>Applies the buffs that work on an occasion, then calls one of the two.</summary>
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
                doBuffEffect(buffs[index], () => doNext(index + 1), isLock);
            else
                finishCb?.Invoke();
        }
    }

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
            case Buff.GameStartUseTorch when hasUseTorchItem:
                game.player.returnStakes(Player.PROP_KEY.K_ITEM_TORCH); // the player has lit his own before he chose the charm
                next();
                return;
            case Buff.GameStartUseTorch:
                tellOfBuff(unit);
                handleTorch(next);
                return;
            case Buff.NegativeDispose when DisposelNegative(Read(unit).GetNextInt(2), isOnlyNegative: true, next):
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
                return tellPet("reduceNeedEnergy", "reduceDiscount", Read(unit).GetNextInt(0));
            case Buff.AddPetSkillEnergy:
                return addPetEnergy(Read(unit).GetNextInt(0));
            case Buff.RandomLevelItem:
                return doRandomLevelBuff(unit);
            case Buff.CreateSameItem or Buff.TipsNumAdd or Buff.HammerNumAdd:
                Util.LogF(LogLevel.Error, "doBuffEffect invalid: {0}", unit.id);
                return false;
            default:
                return false;
        }
    }

    // --- What they do

    /// <summary>Tiles that a buff may change.</summary>
    private static bool isChangedByBuffs(MahjongUnit2D mj) =>
        !(GameConfig.isItemReplacedDessertMJ(mj.id) || GameConfig.isDessert(mj.id) || GameConfig.isRock(mj.id)
            || GameConfig.isItem(mj.id) || GameConfig.isRune(mj.id) || GameConfig.isBubble(mj.id));

    /// <summary>Some pairs for a buff, or none when chance is against it.</summary>
    /// <param name="param">Stands at the number of pairs; a chance in percent may follow.</param>
    private List<MahjongUnit2D> drawPairs(StringParser param)
    {
        var pairs = param.GetNextInt(0);
        return param.GetNextInt(100) >= Util.Random(1, 101) ? getSurfacePairMJ(mjCommonList.FindAll(isChangedByBuffs), pairs) ?? [] : [];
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
            lockTouch("doRandomItemBuff");
        foreach (var mj in mjs)
            changeFace(mj, items[Util.RandomIndex(weights)]);
        After(0.2f, () =>
        {
            if (isLock)
                unlockTouch("doRandomItemBuff");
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
        changeListToOtherMj(mjs, (int)GameConfig.ITEM_REPLACE_DESSERT.Candy, next);
    }

    /// <summary>Gives tiles another face, for all to see.</summary>
    public void changeListToOtherMj(List<MahjongUnit2D> mjs, int id, Action next)
    {
        lockTouch("changeListToOtherMj");
        StopClocks("changeListToOtherMj");
        checkDoVibrate();
        mjs.ForEach(mj => changeFace(mj, id));
        After(0.8f, () =>
        {
            unlockTouch("changeListToOtherMj");
            next();
            RunClocks("changeListToOtherMj");
        });
    }

    public void changeFace(MahjongUnit2D mj, int id)
    {
        if (mj == selectedMJ)
            unSelectMahjong(false); // the player has chosen another face
        mj.playFlashAnim();
        SetMJID(mj, id, ignoreSprite: false);
        updateDT2At(mj.Pos, mj);
    }

    /// <summary>The player gets boosters that last for this level. A second torch would be of no use.</summary>
    private bool doRandomLevelBuff(BuffPoolUnit unit)
    {
        Player.PROP_KEY[] items =
            [Player.PROP_KEY.K_LEVEL_ITEM_TIPS, Player.PROP_KEY.K_LEVEL_ITEM_TORCH, Player.PROP_KEY.K_LEVEL_ITEM_HAMMER, Player.PROP_KEY.K_LEVEL_ITEM_SHUFFLE];
        var param = Read(unit);
        int[] weights = [.. items.Select(_ => param.GetNextInt(0))];
        if (hasUseTorchItem)
            weights[Array.IndexOf(items, Player.PROP_KEY.K_LEVEL_ITEM_TORCH)] = 0;
        if (weights.Sum() == 0)
            return false;
        game.player.addItemNum(items[Util.RandomIndex(weights)], param.GetNextInt(1), Player.PCR.BuffPool);
        return true;
    }

    /// <summary>The rocks of the highest layer break.</summary>
    private void doChangeRockToBubble(BuffPoolUnit unit, Action next)
    {
        var rocks = mjRockList.FindAll(rock => rock.Pos.y == mjRockList.Max(other => other.Pos.y));
        if (rocks.Count == 0)
        {
            next();
            return;
        }
        tellOfBuff(unit);
        var breaking = new Sequence();
        AddRockBreakEffect(breaking, rocks);
        Play(breaking.AppendCallback(() => handleDispelExtNew(rocks, isForceSkipTurn: true, useSelfAnim: true, finishCb: next)));
    }

    private bool addPetEnergy(int energy) => !game.player.isPetEnergyFull && tellPet("addNumEnergy", "addEnergy", energy);

    /// <summary>False when none is there to hear it.</summary>
    private bool tellPet(string function, string key, int value)
    {
        if (!isPetSkillUse() || hasBoss || petSkillButton is not { } pet)
            return false;
        pet.doLuaFunction(function, $$"""{"{{key}}": {{value}}}""");
        return true;
    }
}
