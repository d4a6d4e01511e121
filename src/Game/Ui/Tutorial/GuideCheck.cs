/*
 * Walks through the guides of levels and of occasions and yields one sentence for each mistake it
 * finds. The public FindFaults checks what concerns a guide as a whole, then hands the steps of
 * four of its lists one by one to the private FindFaults. That one first makes sure that a step is
 * known and has enough fields, because the later checks index and parse them. These compare the
 * step with those after it and with the texts, pictures, booster unlocks and level tiles that the
 * constructor's arguments supply.
 */
using static LanternTiles.Guide;

namespace LanternTiles;

/// <summary>Finds what a designer has got wrong in "guide.json.txt", each with its guide and step.</summary>
public sealed class GuideCheck(GuideData guides, PregameConfig boosters, Func<GuideMission, EditorData?> findLevel, Predicate<string> hasText, int pictures)
{
    /// <summary>Fields that an action or a trigger needs at least.</summary>
    private static readonly Dictionary<GUIDE_ACTION_TYPE, int> actionFields = new()
    {
        [GUIDE_ACTION_TYPE.OPEN_SPEAK] = 3, [GUIDE_ACTION_TYPE.HIGHLIGHT_AREA] = 4, [GUIDE_ACTION_TYPE.HIGHLIGHT_UI] = 1,
        [GUIDE_ACTION_TYPE.FINGER_UI] = 1, [GUIDE_ACTION_TYPE.FINGER_MJ] = 3, [GUIDE_ACTION_TYPE.OPEN_TIPS] = 2,
        [GUIDE_ACTION_TYPE.LOG_EVENT] = 3, [GUIDE_ACTION_TYPE.HIGHLIGHT_MJ] = 3, [GUIDE_ACTION_TYPE.HIGHLIGHT_GAME_REALBODY] = 3,
    };

    /// <summary>
    /// A trigger without an entry needs no field: the lookup then gives 0, which even an empty
    /// param reaches.
    /// </summary>
    private static readonly Dictionary<GUIDE_TRIGGER_TYPE, int> triggerFields = new()
    {
        [GUIDE_TRIGGER_TYPE.SELECT_MJ] = 3, [GUIDE_TRIGGER_TYPE.USE_ITEM] = 1, [GUIDE_TRIGGER_TYPE.CLICK_UI] = 1,
        [GUIDE_TRIGGER_TYPE.DELAY] = 1, [GUIDE_TRIGGER_TYPE.MJ_AREA_DISPEL] = 4,
    };

    /// <summary>What keeps the player from playing, and what ends it.</summary>
    private static readonly Dictionary<GUIDE_ACTION_TYPE, GUIDE_ACTION_TYPE> ends = new()
    {
        [GUIDE_ACTION_TYPE.HIGHLIGHT_AREA] = GUIDE_ACTION_TYPE.CLOSE_HIGHLIGHT, [GUIDE_ACTION_TYPE.HIGHLIGHT_UI] = GUIDE_ACTION_TYPE.CLOSE_HIGHLIGHT,
        [GUIDE_ACTION_TYPE.HIGHLIGHT_MJ] = GUIDE_ACTION_TYPE.CLOSE_HIGHLIGHT, [GUIDE_ACTION_TYPE.LOCK_TOUCH] = GUIDE_ACTION_TYPE.UNLOCK_TOUCH,
        [GUIDE_ACTION_TYPE.GUIDE_PAUSE] = GUIDE_ACTION_TYPE.GUIDE_CONTINUE, [GUIDE_ACTION_TYPE.NOWAY_PAUSE] = GUIDE_ACTION_TYPE.NOWAY_CONTINUE,
    };

    /// <summary>
    /// An iterator: the checks run while the caller enumerates, and run again on a new enumeration.
    /// </summary>
    public IEnumerable<string> FindFaults()
    {
        GuideMission[] all = [.. guides.data, .. guides.specialData];
        // Finished guides are remembered by number, so two guides with number 7 would count as
        // done together on the same view. Numbers of 0 or less are never marked as finished and
        // may repeat.
        foreach (var id in all.Where(guide => guide.guideID > 0).CountBy(guide => guide.guideID).Where(id => id.Value > 1))
            yield return $"guide {id.Key} stands there {id.Value} times: once finished, the other one never comes";
        foreach (var guide in all)
        {
            var name = guide.specialTrigger == "" ? $"guide {guide.guideID}" : guide.specialTrigger;
            if (guide.specialTrigger != "" && !Enum.TryParse<SpecialTrigger>(guide.specialTrigger, out _))
                yield return $"{name}: there is no such occasion";
            // Matches when the first step is an action; a missing or empty list does not match,
            // and guides of occasions are exempt.
            if (guide is { specialTrigger: "", units: [{ type: (int)GUIDE_UNIT_TYPE.ACTION }, ..] })
                yield return $"{name} begins before the board is there: let it wait first";
            // A list that is null has a null Length, so the loop condition below is false and the
            // list is skipped. Step numbers start again at 1 in each list.
            foreach (var units in (GuideUnit[]?[])[guide.units, guide.preGameunits, guide.reviveUnits, guide.mapUnits])
            {
                for (var i = 0; i < units?.Length; i++)
                {
                    foreach (var fault in FindFaults(guide, units, i))
                        yield return $"{name}, step {i + 1}: {fault}";
                }
            }
        }
    }

    private IEnumerable<string> FindFaults(GuideMission guide, GuideUnit[] units, int index)
    {
        var unit = units[index];
        var fields = unit.param.Split('|');
        // Both enums begin at 1, so the default 0 stands for none. Type 2 with id 9 gives
        // OPEN_TIPS and no trigger; an unknown type gives 0 twice and is reported next.
        var (action, trigger) = unit.type switch
        {
            (int)GUIDE_UNIT_TYPE.ACTION => ((GUIDE_ACTION_TYPE)unit.id, default(GUIDE_TRIGGER_TYPE)),
            (int)GUIDE_UNIT_TYPE.TRIGGER => (default, (GUIDE_TRIGGER_TYPE)unit.id),
            _ => default,
        };
        if (!Enum.IsDefined(action) && !Enum.IsDefined(trigger))
            return [$"type {unit.type} with id {unit.id} is unknown"];
        var needed = Math.Max(actionFields.GetValueOrDefault(action), triggerFields.GetValueOrDefault(trigger));
        // Empty fields do not count: "5||2" has two, too few for FINGER_MJ with its three.
        // Returning here keeps short params from the checks below, which read fields by index.
        if (fields.Count(field => field != "") < needed)
            return [$"\"{unit.param}\" lacks something"];
        // Searches from this step to the end of the same list, so an end that came earlier does
        // not help. One CLOSE_HIGHLIGHT can serve several highlights before it.
        if (ends.TryGetValue(action, out var end) && !Array.Exists(units[index..], later => later.type == (int)GUIDE_UNIT_TYPE.ACTION && later.id == (int)end))
            return [$"{action} traps the player: {end} has to follow"];
        if (trigger is GUIDE_TRIGGER_TYPE.SELECT_THREE_BUFF or GUIDE_TRIGGER_TYPE.CLICK_ANY_BUFF or GUIDE_TRIGGER_TYPE.CANCEL_BUFF_OR_SELECT_CHOOSE
            && guide.specialTrigger != nameof(SpecialTrigger.BuffChooseGuide))
            return [$"{trigger} traps the player: it comes only in {SpecialTrigger.BuffChooseGuide}, where charms are chosen"];
        // The dialog before a level and the board number their boosters differently, so
        // FindLockedBooster is told which list the step is from, recognised by reference.
        return action switch
        {
            GUIDE_ACTION_TYPE.OPEN_SPEAK => FindMissingText(fields[0]),
            GUIDE_ACTION_TYPE.OPEN_TIPS => [.. FindMissingText(fields[0]), .. FindTipFaults(fields[1..], next: units.ElementAtOrDefault(index + 1))],
            GUIDE_ACTION_TYPE.FINGER_MJ or GUIDE_ACTION_TYPE.HIGHLIGHT_MJ => FindMissingTile(guide, unit.param),
            GUIDE_ACTION_TYPE.HIGHLIGHT_UI => FindLockedBooster(guide, unit, units == guide.preGameunits),
            GUIDE_ACTION_TYPE.HIGHLIGHT_GAME_REALBODY => unit.param.Split(',').SelectMany(place => FindMissingCreature(guide, place)),
            _ => trigger == GUIDE_TRIGGER_TYPE.SELECT_MJ ? FindMissingTile(guide, unit.param) : [],
        };
    }

    private string[] FindMissingText(string key) => hasText(key) ? [] : [$"there is no text {key}"];

    private IEnumerable<string> FindTipFaults(string[] shown, GuideUnit? next)
    {
        // Pictures count from 0: with 10 of them, 9 passes and 10 is reported, while the
        // demonstrations 101 and 102 pass whatever the count.
        foreach (var picture in shown.Select(field => Util.parseInt(field)).Where(picture => picture >= pictures && !GuideTips.IsDemonstration(picture)))
            yield return $"there is no picture {picture}";
        // Also true when next is null, so a tip as the last step is reported. The 6 is
        // BTN_TIPS_OK, the number that GuideTips sends when its button is clicked.
        if (next is not { type: (int)GUIDE_UNIT_TYPE.TRIGGER, id: (int)GUIDE_TRIGGER_TYPE.CLICK_UI, param: "6" })
            yield return "after a tip the guide has to wait for its button, 6";
    }

    private string[] FindLockedBooster(GuideMission guide, GuideUnit unit, bool isBeforeLevel)
    {
        var unlock = Array.Find(boosters.units, unlock => unlock.PropKey == GuideTargets.FindBooster(unit, isBeforeLevel));
        // With missionId 0 there is no normal level to compare with, and a control without an
        // unlock entry is not held to be locked.
        return guide.missionId == 0 || unlock is null || unlock.IsReached(guide.chapterId, guide.missionId) ? []
            : [$"booster {(int)unlock.PropKey} is still locked there: the guide has to move to chapterId {unlock.ChapterID}, missionId {unlock.LevelID}"];
    }

    /// <summary>
    /// The first unit at the place decides and needs v above 0. An empty place is a fault; null,
    /// where no level was found, is not.
    /// </summary>
    private string[] FindMissingTile(GuideMission guide, string param) =>
        FindUnits(guide, param) is null or [{ v: > 0 }, ..] ? [] : [$"no tile with a fixed face stands at {param}"];

    private string[] FindMissingCreature(GuideMission guide, string place)
    {
        // One param can name several places, as in "1|0|3,3|0|3", and the earlier count of fields
        // takes them together. So each place is counted here before FindUnits reads three numbers
        // from it.
        if (Util.parseInts(place, '|').Length < 3)
            return [$"the place \"{place}\" lacks something"];
        // Unlike in FindMissingTile, a fitting unit anywhere in the list is enough. Without a
        // level this compares null with false, which is false, so nothing is reported.
        return FindUnits(guide, place)?.Exists(unit => unit.v > 0) == false ? [$"no creature or blocker stands at {place}"] : [];
    }

    /// <summary>What the level has at a place; null where the guide belongs to no level.</summary>
    private List<EditorMJUnit>? FindUnits(GuideMission guide, string param)
    {
        // Callers have to make sure of three numbers, or the indexing below throws; further
        // numbers are ignored.
        var place = Util.parseInts(param, '|');
        return findLevel(guide)?.units.Where(unit => unit.pos == new Int3(place[0], place[1], place[2])).ToList();
    }
}
