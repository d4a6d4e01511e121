using System.Numerics;
using static LanternTiles.GameConfig;

namespace LanternTiles;

// What can be put down: a list of everything, and an entry for each kind. Both show what a click places.
public partial class EditorMap
{
    private const float PictureScale = 0.43f; // of a tile on the palette

    private readonly ChoiceList dropMJ = null!;
    private readonly Toggle toggleEmpty = null!;
    private readonly ToggleGroup toggleGroupMJs = null!;
    private readonly Template pbDropMJ = null!;

    /// <summary>The palette's part of the editor's configuration.</summary>
    public sealed class Config
    {
        public List<DropMJColorInfo> DropMJColorInfos = [];
    }

    /// <summary>What is special about the entry of one kind.</summary>
    public sealed class DropMJColorInfo
    {
        public int Color;

        /// <summary>The kind has no entry.</summary>
        public bool IsHide;

        /// <summary>Tile ids that are not offered.</summary>
        public List<int> HideValues = [];

        /// <summary>Settings that every id of the kind is offered with.</summary>
        public List<DropMJValueInfoConfig> Params = [];

        /// <summary>Settings for single ids instead.</summary>
        public List<ValueParamUnit> ValueParams = [];

        public List<DropMJValueInfoConfig> GetValueInfoConfig(int id) => ValueParams.Find(unit => unit.ID == id)?.Params ?? Params;
    }

    public sealed class DropMJValueInfoConfig
    {
        /// <summary>Goes into the unit; it is shown behind the name.</summary>
        public string Param = "";
    }

    public sealed class ValueParamUnit
    {
        public int ID;
        public List<DropMJValueInfoConfig> Params = [];
    }

    /// <summary>One option of an entry.</summary>
    private readonly record struct DropMJValueInfo(int ID, string Param);

    /// <summary>The units of the list of everything, in its order.</summary>
    private readonly List<int> allIDs = [-1, .. getAllIds()];

    /// <summary>What chooses a unit on the palette, for those that are there.</summary>
    private readonly Dictionary<int, Action> paletteChoices = [];

    private void initDropMJs()
    {
        dropMJ.Add(["普通牌", .. allIDs.Skip(1).Select(getMJNameById)]);
        dropMJ.Changed += option => chooseFromList(allIDs[option]);

        showPicture(toggleEmpty, new(-1, ""));
        toggleEmpty.Group = toggleGroupMJs;
        toggleEmpty.Changed += isOn =>
        {
            if (isOn)
                updateSelectedMJ(-1, "");
        };
        paletteChoices[-1] = () => toggleEmpty.IsOn = true;
        foreach (var color in Enum.GetValues<COLOR>())
            initDropMJOne((int)color);
        toggleEmpty.IsOn = true;
    }

    private void chooseFromList(int id)
    {
        if (id == editValue)
            return; // it came from the palette
        if (paletteChoices.TryGetValue(id, out var choose))
        {
            choose();
            return;
        }
        toggleGroupMJs.AllowsNone = true;
        if (toggleGroupMJs.Current is { } other)
            other.IsOn = false;
        toggleGroupMJs.AllowsNone = false;
        updateSelectedMJ(id, "");
    }

    private void initDropMJOne(int color)
    {
        var info = editor.config.mapConfig.DropMJColorInfos.FindLast(info => info.Color == color) ?? new DropMJColorInfo();
        if (info.IsHide)
            return;
        List<DropMJValueInfo> options =
        [
            .. from id in getAllIDsByColor((COLOR)color)
               where !info.HideValues.Contains(id)
               from param in info.GetValueInfoConfig(id).Select(config => config.Param).DefaultIfEmpty("")
               select new DropMJValueInfo(id, param),
        ];
        if (options.Count == 0)
            return;
        var entry = pbDropMJ.Make(toggleGroupMJs.Node);
        var (toggle, list) = (entry.GetBelow<Toggle>()!, entry.GetBelow<ChoiceList>()!);
        toggle.Group = toggleGroupMJs;
        list.Add(options.Select(option => getMJNameById(option.ID) + option.Param));
        showPicture(toggle, options[0]);
        toggle.Changed += isOn =>
        {
            if (isOn)
                choose();
        };
        list.Changed += option =>
        {
            showPicture(toggle, options[option]);
            if (toggle.IsOn)
                choose();
            else
                toggle.IsOn = true;
        };

        foreach (var (place, option) in options.Index().DistinctBy(option => option.Item.ID))
        {
            paletteChoices[option.ID] = () =>
            {
                if (options[list.Chosen].ID != option.ID)
                    list.Chosen = place;
                toggle.IsOn = true;
            };
        }

        void choose() => updateSelectedMJ(options[list.Chosen].ID, options[list.Chosen].Param);
    }

    /// <summary>The toggle wears the unit. A pale tile below it says that it sits on one.</summary>
    private void showPicture(Toggle toggle, DropMJValueInfo option)
    {
        var place = toggle.Node.Find("picture")!;
        place.DestroyChildren();
        getMJWL(option.ID, out var width, out var length);
        place.Scale = new Vector2(PictureScale / Math.Max(width, length));
        var unit = new EditorMJUnit(default, option.ID, option.Param);
        if (LevelLegality.getAttachType(unit) > 1)
            createUnit(new EditorMJUnit(default, 0), place).Node.Alpha = 0.45f;
        createUnit(unit, place);
        place.TakesHits = false;
    }
}
