/*
 * Checks the loaded settings and gives a line of text for each fault it finds. The public method
 * runs the checks for each kind of entry at once, joins their results and puts the file name in
 * front; the private overloads only word the fault. Most of their tests stand side by side, so one
 * entry can give several lines.
 */
using static LanternTiles.GameBuffSys;

namespace LanternTiles;

/// <summary>Finds what a designer has got wrong in the files of bosses, charms, help after losses, sweets, golden tiles and pets.</summary>
public sealed class BoosterCheck(Game game)
{
    private const int DessertTile = (int)Player.PROP_KEY.K_TABLET_DESSERT;

    /// <summary>Fields that a buff needs at least.</summary>
    private static readonly Dictionary<Buff, int> buffFields = new()
    {
        [Buff.RandomItem] = 4, [Buff.ReducePetSkillEnergy] = 1, [Buff.TipsNumAdd] = 1, [Buff.HammerNumAdd] = 1, [Buff.RandomLevelItem] = 4,
        [Buff.RandomDessert] = 1, [Buff.AddPetSkillEnergy] = 1,
    };

    /// <summary>Each names file, entry and fault.</summary>
    public IEnumerable<string> FindFaults() =>
    [
        .. game.bossConfig.data.SelectMany(boss => FindFaults(boss).Select(fault => $"bossConfig, level {boss.level}: {fault}")),
        .. Enumerable.Range(Combo.MIN_COMBO, Combo.MAX_COMBO).Where(combo => game.bossComboConfig.GetUnit(combo) is null)
            .Select(combo => $"bossComboConfig: no damage for combo {combo}"),
        .. game.buffPoolConfig.data.SelectMany(buff => FindFaults(buff).Select(fault => $"buffPool, {buff.id}: {fault}")),
        .. game.dynamicItemConfig.data.SelectMany(help => FindFaults(help).Select(fault => $"DynamicItem, Times {help.Times}: {fault}")),
        .. game.dtConfig.data.SelectMany(row => FindFaults(row).Select(fault => $"DTConfig, {row.ID}: {fault}")),
        .. game.dt2Config.data.SelectMany(FindFaults).Select(fault => $"dt2Config: {fault}"),
        .. game.petConfig.ChangeToItemRate.Length is 0 or 3 ? (string[])[] : ["pet, ChangeToItemRate: there are three kinds"],
    ];

    private IEnumerable<string> FindFaults(BossConfigUnit boss)
    {
        // With no strength a boss would count as dead from the start, since Boss.isDead is hp <=
        // 0.
        if (boss.witchHp <= 0 || boss.damageTime <= 0)
            yield return "witchHp and damageTime must be more than 0";
        if (boss.damagePairNum is < 1 or > 4)
            yield return "damagePairNum goes from 1 to 4";
        // Stage 0 is the rest after a trick, so the entries of skillRound are stages 1 to
        // skillRound.Length; BossSkill hands these numbers to the boss view.
        if (boss.skillRound.Length > BossUI.MaxChargeRound)
            yield return $"skillRound has at most {BossUI.MaxChargeRound} stages";
        // Mode 1 gives boss time a board of its own, so only there must damageLevel lead to one;
        // the other modes need the energy values instead.
        if (boss.mode != 1)
        {
            if (boss.damageMagicEnergy <= 0 || boss.initMagicNum <= 0)
                yield return "damageMagicEnergy and initMagicNum must be more than 0, or there is no boss time";
        }
        else if (game.mission.parseMission(boss.damageLevel) is not { } board)
        {
            yield return $"there is no damageLevel {boss.damageLevel}";
        }
        else if (board.units.Where(unit => IsUnseen(unit.v)).Select(unit => GameConfig.getColor(unit.v)).Distinct().ToArray() is { Length: > 0 } unseen)
        {
            yield return $"damageLevel {boss.damageLevel} has {string.Join(", ", unseen)}, which nobody sees there and which hold tiles";
        }
    }

    /// <summary>The board of a boss shows nothing but tiles.</summary>
    private static bool IsUnseen(int id) => GameConfig.isCreature(id) || GameConfig.getColor(id) is
        GameConfig.COLOR.ICING or GameConfig.COLOR.ARMOUR or GameConfig.COLOR.LOCK or GameConfig.COLOR.SPRITE_HOME or GameConfig.COLOR.HOME_SPRITE;

    private IEnumerable<string> FindFaults(BuffPoolUnit buff)
    {
        // The count includes the entry itself, so 1 is normal; two entries with one id are both
        // reported.
        if (game.buffPoolConfig.data.Count(other => other.id == buff.id) > 1)
            yield return "the id stands there twice";
        // The pattern binds tighter than !=, so two truths are compared, and it is a fault when
        // just one holds: TipsNumAdd without Attr, or RandomItem with it.
        if (buff.buff is Buff.TipsNumAdd or Buff.HammerNumAdd != (buff.buffTrigger == BuffTrigger.Attr))
            yield return "a lasting buff has the trigger 0, the others have another one";
        if (buff.buffTrigger == BuffTrigger.FailGames)
            yield return "after a loss nothing has an effect";
        var fields = buff.buffParam.Split('|', StringSplitOptions.RemoveEmptyEntries);
        // A buff missing from buffFields needs 0 fields, but those it has must still be whole
        // numbers. For RandomItem 1|2|3 is too short, and 1|2|3|4|5 passes.
        if (fields.Length < buffFields.GetValueOrDefault(buff.buff) || fields.Any(field => !int.TryParse(field, out _)))
            yield return $"buffParam needs {buffFields.GetValueOrDefault(buff.buff)} numbers";
    }

    private static IEnumerable<string> FindFaults(DynamicItemConfigUnit help)
    {
        if (help.weight.Length != help.item.Length)
            yield return "each text of item needs a weight";
        foreach (var text in help.item)
        {
            var keys = Util.parseInts(text, '|');
            // An even total is not enough: three other keys and one dessert key make four, yet the
            // single dessert is reported.
            if (keys.Length % 2 == 1 || keys.Count(key => key == DessertTile) % 2 == 1)
                yield return $"{text} leaves a tile without a partner: name an even number, and of {DessertTile} too";
        }
    }

    private static IEnumerable<string> FindFaults(DTConfigUnit row)
    {
        for (var pairs = 1; pairs <= row.dessertPairNums.Length; pairs++)
        {
            // getPair is asked with numbers from 1. For pairs = 3 it must give exactly 3 sweets;
            // the length test also catches an empty list, which Any would let through.
            if (row.getPair(pairs).Length != pairs || row.getPair(pairs).Any(sweet => sweet is < 1 or > 7))
                yield return $"dessertPairNum{pairs} names {pairs} of the sweets 1 to 7";
        }
    }

    private static IEnumerable<string> FindFaults(DT2ConfigUnit golden)
    {
        // Parts count from 1: with four intervals 1 to 4 pass, 0 and 5 are reported. More than
        // three entries are accepted.
        if (golden.diffi2Complex.Length < 3 || golden.diffi2Complex.Any(part => part < 1 || part > golden.complexInterval.Length))
            yield return "diffi2Complex names a part of complexInterval, from 1, for each of the three difficulties; else a level never opens";
    }
}
