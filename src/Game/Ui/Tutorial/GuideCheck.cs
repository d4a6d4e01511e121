using static LanternTiles.Guide;

namespace LanternTiles;

/// <summary>Finds what a designer has got wrong in "guide.json.txt", each with its guide and step.</summary>
public sealed class GuideCheck(GuideData guides, Func<GuideMission, EditorData?> findLevel, Predicate<string> hasText, int pictures)
{
    /// <summary>Fields that an action or a trigger needs at least.</summary>
    private static readonly Dictionary<GUIDE_ACTION_TYPE, int> actionFields = new()
    {
        [GUIDE_ACTION_TYPE.OPEN_SPEAK] = 3, [GUIDE_ACTION_TYPE.HIGHLIGHT_AREA] = 4, [GUIDE_ACTION_TYPE.HIGHLIGHT_UI] = 1,
        [GUIDE_ACTION_TYPE.FINGER_UI] = 1, [GUIDE_ACTION_TYPE.FINGER_MJ] = 3, [GUIDE_ACTION_TYPE.OPEN_TIPS] = 2,
        [GUIDE_ACTION_TYPE.LOG_EVENT] = 3, [GUIDE_ACTION_TYPE.HIGHLIGHT_MJ] = 3, [GUIDE_ACTION_TYPE.HIGHLIGHT_GAME_REALBODY] = 3,
    };

    private static readonly Dictionary<GUIDE_TRIGGER_TYPE, int> triggerFields = new()
    {
        [GUIDE_TRIGGER_TYPE.SELECT_MJ] = 3, [GUIDE_TRIGGER_TYPE.USE_ITEM] = 1, [GUIDE_TRIGGER_TYPE.CLICK_UI] = 1,
        [GUIDE_TRIGGER_TYPE.DELAY] = 1, [GUIDE_TRIGGER_TYPE.MJ_AREA_DISPEL] = 4,
    };

    public IEnumerable<string> FindFaults()
    {
        GuideMission[] all = [.. guides.data, .. guides.specialData];
        foreach (var id in all.Where(guide => guide.guideID > 0).CountBy(guide => guide.guideID).Where(id => id.Value > 1))
            yield return $"guide {id.Key} stands there {id.Value} times: once finished, the other one never comes";
        foreach (var guide in all)
        {
            var name = guide.specialTrigger == "" ? $"guide {guide.guideID}" : guide.specialTrigger;
            if (guide.specialTrigger != "" && !Enum.TryParse<SpecialTrigger>(guide.specialTrigger, out _))
                yield return $"{name}: there is no such occasion";
            if (guide is { specialTrigger: "", units: [{ type: (int)GUIDE_UNIT_TYPE.ACTION }, ..] })
                yield return $"{name} begins before the board is there: let it wait first";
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
        var isAction = unit.type == (int)GUIDE_UNIT_TYPE.ACTION;
        if (!isAction && unit.type != (int)GUIDE_UNIT_TYPE.TRIGGER || !(isAction ? Enum.IsDefined((GUIDE_ACTION_TYPE)unit.id) : Enum.IsDefined((GUIDE_TRIGGER_TYPE)unit.id)))
        {
            yield return $"type {unit.type} with id {unit.id} is unknown";
            yield break;
        }
        var needed = isAction ? actionFields.GetValueOrDefault((GUIDE_ACTION_TYPE)unit.id) : triggerFields.GetValueOrDefault((GUIDE_TRIGGER_TYPE)unit.id);
        if (needed > 0 && (fields.Length < needed || fields[0] == ""))
        {
            yield return $"\"{unit.param}\" lacks something";
            yield break;
        }
        if (isAction)
        {
            var action = (GUIDE_ACTION_TYPE)unit.id;
            if (action is GUIDE_ACTION_TYPE.OPEN_SPEAK or GUIDE_ACTION_TYPE.OPEN_TIPS && !hasText(fields[0]))
                yield return $"there is no text {fields[0]}";
            if (action == GUIDE_ACTION_TYPE.OPEN_TIPS)
            {
                foreach (var picture in fields.Skip(1).Select(field => Util.parseInt(field)).Where(picture => picture >= pictures && picture is not (101 or 102)))
                    yield return $"there is no picture {picture}";
                if (units.ElementAtOrDefault(index + 1) is not { type: (int)GUIDE_UNIT_TYPE.TRIGGER, id: (int)GUIDE_TRIGGER_TYPE.CLICK_UI, param: "6" })
                    yield return "after a tip the guide has to wait for its button, 6";
            }
        }
        if (!(isAction ? (GUIDE_ACTION_TYPE)unit.id is GUIDE_ACTION_TYPE.FINGER_MJ or GUIDE_ACTION_TYPE.HIGHLIGHT_MJ : unit.id == (int)GUIDE_TRIGGER_TYPE.SELECT_MJ))
            yield break;
        var place = Util.parseInts(unit.param, '|');
        if (findLevel(guide)?.units is { } tiles && Array.Find(tiles, tile => tile.pos == new Int3(place[0], place[1], place[2])) is not { v: > 0 })
            yield return $"no tile with a fixed face stands at {unit.param}";
    }
}
