using System.Numerics;

namespace LanternTiles;

/// <summary>
/// The bar under the boss: what has been gathered for boss time, or the magic tiles that wait there; then the time that is
/// left of it.
/// </summary>
public class BossTimer : TimeMeter
{
    /// <summary>The side of the square that the icons share.</summary>
    private const float size = 180;

    /// <summary>For one icon and for more: their scale, and how many stand in each row.</summary>
    private static readonly (float Scale, int[] Rows)[] layoutInfos = [(1, [1]), (0.8f, [2]), (0.6f, [1, 2]), (0.6f, [2, 2])];

    /// <summary>A number, and what it counts.</summary>
    public Text txtMagicNum = null!, txtMeaning = null!;
    public Node goIconRoot = null!;
    public Template pbIcon = null!;

    /// <param name="bossTime">In seconds.</param>
    public void init(float bossTime) => Duration = bossTime;

    public void updateMagicNum(int num) => txtMagicNum.Value = $"{num}";

    public void updateMagicEnergyNum(int energy, int maxEnergy) => txtMagicNum.Value = $"{energy}/{maxEnergy}";

    public void updateMagicEnergy(int energy, int maxEnergy)
    {
        updateMagicEnergyNum(energy, maxEnergy);
        imgFill.FillAmount = maxEnergy > 0 ? (float)energy / maxEnergy : 0;
    }

    public void SetMeaning(string key) => LanguageMgr.getInstance().ApplyLanguage(txtMeaning, key);
    public void SetMagicEnergyNumEnable(bool enable) => txtMagicNum.Node.IsActive = enable;

    /// <summary>Shows the magic tiles of the level.</summary>
    public void setMagicPower(IReadOnlyList<int> magicIDs)
    {
        goIconRoot.DestroyChildren();
        if (magicIDs.Count == 0 || magicIDs.Count > layoutInfos.Length)
        {
            Util.Log($"setMagicPower unexpect: {magicIDs.Count}", LogLevel.Error);
            return;
        }
        foreach (var (id, place) in magicIDs.Zip(GetPlaces(magicIDs.Count)))
        {
            var icon = pbIcon.Make<MahjongImage>(goIconRoot);
            icon.init(id);
            icon.Node.Position = place;
            icon.Node.Scale = new Vector2(layoutInfos[magicIDs.Count - 1].Scale);
        }
    }

    /// <summary>The top row first.</summary>
    internal static IEnumerable<Vector2> GetPlaces(int icons)
    {
        var rows = layoutInfos[icons - 1].Rows;
        for (var row = 0; row < rows.Length; row++)
        {
            for (var i = 1; i <= rows[row]; i++)
                yield return new Vector2(size / (rows[row] + 1) * i, size / (rows.Length + 1) * (rows.Length - row)) - new Vector2(size / 2);
        }
    }
}
