/*
 * Fills a card from a LevelConfig: colour and labels from the level's own record, picture, goals
 * and time from the map file. init runs these steps and can be called again on the same card. The
 * picture is drawn off screen and belongs to the card, which disposes of it on a redraw and when
 * it is destroyed, while the tile image is shared by all cards. The drag classes read config and
 * data from here, to make a copy or to find the map again.
 */
using System.Globalization;
using SkiaSharp;

namespace LanternTiles;

/// <summary>The card of a level: which it is, what its map looks like and what it asks for. A click opens the map.</summary>
public sealed class EditorLevelIcon : Behaviour
{
    private const float levelTypeNum = 8;
    private const int tileGridWidth = 9, tileGridHeight = 12, tileHeight = 32;
    private static readonly SKPointI tileOff = new(30, 0), tileLayerOff = new(-3, 4);

    private static readonly SKColorF levelColorDefault = new(0.5f, 0.5f, 0.5f);
    private static readonly SKColorF levelColorHighlightStart = new(1, 0.2f, 0.36f), levelColorHighlightEnd = new(0.259f, 0.326f, 0.766f);

    /// <summary>The tile that stands for every unit, as pixels.</summary>
    private static SKImage? tile;

    private readonly Picture spriteTile = null!;
    private readonly Image goIcon = null!, imgBG = null!;
    private readonly Text txtLevel = null!, txtDiffcult = null!, goDes = null!, goMode = null!, goLimitTime = null!;

    public LevelConfig config { get; private set; } = new();
    public EditorData? data { get; private set; }

    /// <summary>
    /// config.MapID must be set. The field is assigned first because updateMission reads it rather
    /// than the parameter.
    /// </summary>
    public void init(LevelConfig config)
    {
        this.config = config;
        var mapID = config.MapID!;
        updateMission();
        goDes.Value = $"{config.RefMapID ?? mapID}";
        afterParseMission(MapEditorScene2D.getMapData(mapID));
        Get<Button>()!.Clicked = () => MapEditorScene2D.getInstance()!.showMap(mapID);
    }

    protected override void Destroyed() => goIcon.Picture?.Dispose();

    private void updateMission()
    {
        // The first record that is set decides the labels; a stage or trial needs at least one
        // entry in Maps.
        imgBG.Colour = (SKColor)getLevelColor(config);
        (txtLevel.Value, txtDiffcult.Value) = config switch
        {
            { MissionConfig: { } mission } => (mission.LevelID, Difficulty(mission.Difficult)),
            { AdventureConfig: { } level } => ($"{level.LevelMap}-{level.times}-{level.level1}", Difficulty(level.difficult)),
            { StageConfig: { } level } => ($"{level.Level}-{level.Maps[0]}", Difficulty(level.Difficult)),
            { TrialConfig: { } level } => ($"{level.Level}-{level.Maps[0]}", Difficulty(level.Difficult)),
            { ClimbTowerConfig: { } level } => ($"{level.Level_ID}-{level.Map_ID}", Difficulty(level.Difficult)),
            _ => ("", ""),
        };

        static string Difficulty(int difficult) => $"Diffcult: {difficult}";
    }

    /// <summary>Grey for a map that no level plays, else by the mode.</summary>
    private static SKColorF getLevelColor(LevelBaseConfig config)
    {
        if (config is { LevelType: LevelType.Normal, MissionConfig: null })
            return levelColorDefault;
        // levelTypeNum is a float, so the division keeps its fraction. A type with the value 2
        // gives t = 0.25, and red goes from 1 towards 0.259 to about 0.815.
        var (start, end, t) = (levelColorHighlightStart, levelColorHighlightEnd, (int)config.LevelType / levelTypeNum);
        return new SKColorF(Mix(start.Red, end.Red), Mix(start.Green, end.Green), Mix(start.Blue, end.Blue));

        float Mix(float from, float to) => float.Lerp(from, to, t);
    }

    private void afterParseMission(EditorData? data)
    {
        this.data = data;
        drawIcon(data?.units ?? []);
        goMode.Value = data is null ? "damaged" : string.Join('|', data.modes.Select(mode => (MissionMode)mode));
        // A missing map, a missing time and a time of 0 all fail the comparison and leave the
        // label empty.
        goLimitTime.Value = data?.limitTime > 0 ? string.Create(CultureInfo.InvariantCulture, $"Time: {data.limitTime}") : "";
    }

    /// <summary>Draws the map with one and the same tile for every unit, those named later over the others.</summary>
    private void drawIcon(EditorMJUnit[] units)
    {
        tile ??= SKImage.FromBitmap(spriteTile.ToBitmap());
        var size = goIcon.Node.Size;
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y));
        foreach (var unit in units)
        {
            var left = tileOff.X + tileLayerOff.X * unit.y + tileGridWidth * unit.x;
            // z grows upwards but the canvas counts down from the top, so the height is subtracted
            // below. A unit at x 2, y 1, z 3 gets left = 30 - 3 + 18 = 45 and bottom = 0 + 4 + 36
            // + 32 = 72; on a picture 200 high it is drawn at 200 - 72 - 32 = 96.
            var bottom = tileOff.Y + tileLayerOff.Y * unit.y + tileGridHeight * unit.z + tileHeight;
            surface.Canvas.DrawImage(tile, left, size.Y - bottom - tileHeight, SKSamplingOptions.Default);
        }
        goIcon.Picture?.Dispose();
        goIcon.Picture = new Picture(surface.Snapshot());
    }
}
