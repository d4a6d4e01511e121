/*
 * Carries the level's settings between the fields beside the board and an EditorData record. dump
 * reads the fields into a new record and gives null when a number can't be read, so callers have
 * to check for that; loadInfos fills the fields from a record. What has no field travels through
 * cache and dessertTasks, so that it is still there in the next dump. Stars are stored as total
 * scores but edited as points for each tile, which ties both directions to the number of tiles in
 * lstMj.
 */
using System.Globalization;

namespace LanternTiles;

// The settings of the level beside the board, from and into its record.
public partial class EditorMap
{
    private readonly Toggle toggleFix = null!, toggleStrictSprite = null!;
    private readonly ChoiceList difficulty = null!, difficultyArithmetic = null!, specialType = null!;
    private readonly TextField limitTime = null!, pairsCount = null!, samePairMaxCount = null!, specialCount = null!;
    private readonly TextField star1Arg = null!, star2Arg = null!, star3Arg = null!, totalScoreArg = null!;
    private readonly TextField inputDessertComboXNum = null!, inputDessertPairNum = null!, inputDessertTime = null!;
    private readonly TextField inputComment = null!, inputMaxPrebuildNum = null!;

    /// <summary>The goals, in the order in which they were named; the flag tells whether one counts.</summary>
    private readonly OrderedDictionary<int, bool> modes = [];

    /// <summary>What the level file has but the editor doesn't show.</summary>
    private (int[] Tasks, float[] Rewards) dessertTasks = ([], []);

    /// <summary>
    /// The position is the star's index in EditorData.star, for reading as well as for writing.
    /// </summary>
    private TextField[] starArgs => [star1Arg, star2Arg, star3Arg];

    /// <summary>The level as it stands here. Null, with the field named in the log, when one that needs a number has none.</summary>
    public EditorData? dump()
    {
        try
        {
            return MakeRecord();
        }
        catch (FormatException error)
        {
            // Reading stops at the first field that fails, so one message names one field even if
            // several are wrong.
            Util.Log(error.Message, LogLevel.Error);
            return null;
        }
    }

    private EditorData MakeRecord()
    {
        // Keeps the goals that are on, in their order: {2: true, 0: false, 1: true} gives [2, 1],
        // and mode becomes 2. Without any, Normal stands in, so goals[0] exists.
        int[] goals = [.. modes.Where(mode => mode.Value).Select(mode => mode.Key).DefaultIfEmpty((int)MissionMode.Normal)];
        // The array is new but holds the board's own units, so changing a unit of the record
        // changes the board.
        EditorMJUnit[] units = [.. dictUnits.Keys];
        // Has to run before pairsCount is read below, so that a count it puts into the field gets
        // into this record.
        tryUpdatePairsCount(units);
        // Each star is its points times the number of tiles: 5 points and 72 tiles are stored as
        // 360.
        return new EditorData
        {
            fix = toggleFix.IsOn,
            isStrictSprite = toggleStrictSprite.IsOn,
            modes = goals,
            mode = goals[0],
            units = units,
            limitTime = ReadInt(limitTime),
            difficulty = difficulty.Chosen,
            difficultyArithmetic = difficultyArithmetic.Chosen,
            pairsCount = ReadInt(pairsCount),
            samePairMaxCount = ReadInt(samePairMaxCount),
            specialType = specialType.Chosen,
            specialCount = ReadInt(specialCount),
            star = [.. starArgs.Select(points => lstMj.Count * ReadInt(points))],
            maxScoreRate = ReadFloat(totalScoreArg),
            dessertComboXNum = ReadInt(inputDessertComboXNum),
            dessertPairNum = ReadInt(inputDessertPairNum),
            dessertTime = ReadFloat(inputDessertTime),
            dessertTasks = dessertTasks.Tasks,
            dessertTaskRewards = dessertTasks.Rewards,
            comment = inputComment.Text,
            passRate = cache.passRate,
            genRate = cache.genRate,
            guid = cache.guid,
            prebuildInfo = new PrebuildInfo { units = [.. cache.prebuildInfoUnits] },
            maxPrebuildNum = ReadInt(inputMaxPrebuildNum),
        };
    }

    /// <summary>
    /// The board's tiles must be in lstMj already, because the stars are divided by their number.
    /// The toggle for the pairs count is set last: its handler calls dump, which needs all number
    /// fields filled.
    /// </summary>
    private void loadInfos(EditorData data)
    {
        loadCache(data);
        // The handler in initToggles checks the tiles here, too, and switches the toggle off again
        // if one is empty.
        toggleFix.IsOn = data.fix;
        toggleStrictSprite.IsOn = data.isStrictSprite;
        // The goals are replaced before the toggles follow, since updateModeToggles takes modes as
        // the truth.
        modes.Clear();
        foreach (var mode in data.modes)
            modes[mode] = true;
        updateModeToggles();
        for (var i = 0; i < starArgs.Length; i++)
            starArgs[i].Text = lstMj.Count > 0 && i < data.star.Length ? $"{data.star[i] / lstMj.Count}" : new[] { "5", "8", "12" }[i];
        // Shows one decimal, so 1.34 becomes 1.3 and is saved like that. A rate of 0 or less shows
        // 1.2.
        totalScoreArg.Text = data.maxScoreRate > 0 ? data.maxScoreRate.ToString("#0.0", CultureInfo.InvariantCulture) : "1.2";
        updateStarScore(data);
        limitTime.Text = $"{data.limitTime}";
        pairsCount.Text = $"{data.pairsCount}";
        samePairMaxCount.Text = $"{data.samePairMaxCount}";
        specialCount.Text = $"{data.specialCount}";
        inputDessertComboXNum.Text = $"{data.dessertComboXNum}";
        inputDessertPairNum.Text = $"{data.dessertPairNum}";
        inputDessertTime.Text = data.dessertTime.ToString(CultureInfo.InvariantCulture);
        inputMaxPrebuildNum.Text = $"{data.maxPrebuildNum}";
        inputComment.Text = data.comment;
        difficulty.Chosen = data.difficulty;
        difficultyArithmetic.Chosen = data.difficultyArithmetic;
        specialType.Chosen = data.specialType;
        dessertTasks = (data.dessertTasks, data.dessertTaskRewards);
        // A number that the designer has chosen stays.
        toggleAutoPairsCount.IsOn = data.units.Length == 0 || data.pairsCount == calcPairsCount(data.units);
    }

    /// <summary>Shows the score that each star takes.</summary>
    private void updateStarScore(EditorData data)
    {
        foreach (var (star, text) in new[] { star1Value, star2Value, star3Value }.Index())
            text.Value = star < data.star.Length ? $"{data.star[star]}" : "";
    }

    /// <summary>
    /// Spaces around the number and a sign are accepted. An empty field, "1.5" or a number too
    /// large for an int throws, which dump turns into null.
    /// </summary>
    private static int ReadInt(TextField field) =>
        int.TryParse(field.Text, CultureInfo.InvariantCulture, out var number) ? number : throw NoNumber(field, "whole number");

    /// <summary>
    /// The invariant culture matches the way loadInfos writes, so "0.5" reads the same on every
    /// system.
    /// </summary>
    private static float ReadFloat(TextField field) =>
        float.TryParse(field.Text, CultureInfo.InvariantCulture, out var number) ? number : throw NoNumber(field, "number");

    /// <summary>Names the field as the designer sees it: by the label before it.</summary>
    private static FormatException NoNumber(TextField field, string kind)
    {
        // Falls back to the node's name when there is no parent, no label or no text in it.
        var label = field.Node.Parent?.Find("label")?.Get<Text>()?.Value ?? field.Node.Name;
        return new FormatException($"{label}: \"{field.Text}\" is no {kind}");
    }
}
