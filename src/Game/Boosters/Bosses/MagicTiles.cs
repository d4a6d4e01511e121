namespace LanternTiles;

/// <summary>Chooses tiles of the board that become magic, and the pair that opens boss time.</summary>
public sealed class MagicTiles(GameScene2D board, BossConfigUnit config)
{
    private const int pairNum = 2;
    private const int BossTile = (int)GameConfig.BOSS.Boss;

    /// <summary>The kinds of magic tiles that this level uses.</summary>
    public IReadOnlyList<int> currentBossTileIDs { get; } = getBossTileIDs(config.damagePairNum);

    private static List<int> getBossTileIDs(int pairNum)
    {
        int[] ids = [(int)GameConfig.MAGIC.Magic1, (int)GameConfig.MAGIC.Magic2, (int)GameConfig.MAGIC.Magic3, (int)GameConfig.MAGIC.Magic4];
        CollectHelper.Shuffle(ids);
        return [.. ids.Take(pairNum)];
    }

    /// <summary>How many pairs of magic tiles the board should hold by now.</summary>
    private int getCurrrentMaxMagicNum() => config.GetMaxMagicNum(board.LeftTileNum);

    /// <summary>The first magic tiles of a level, or those after boss time.</summary>
    public List<MahjongUnit2D> tryGenerateMagicMJ() =>
        generateMagicMJ(getCurrrentMaxMagicNum(), config.bossTileComplexity, useMagicHolder: true);

    /// <summary>Some more of them during play.</summary>
    public List<MahjongUnit2D> tryRegenerateMagicMJ()
    {
        var missing = getCurrrentMaxMagicNum() - board.mjList.Count(mj => GameConfig.isMagic(mj.id)) / pairNum;
        return generateMagicMJ(Math.Min(missing, config.addMagicNum), config.bossTileAddComplexity, useMagicHolder: false);
    }

    /// <summary>Turns pairs into magic tiles, which still show their old faces, and gives them.</summary>
    /// <param name="useMagicHolder">Takes first what stands where the level wants it.</param>
    private List<MahjongUnit2D> generateMagicMJ(int pair, int tileComplexity, bool useMagicHolder)
    {
        if (pair <= 0)
            return [];
        var pairs = board.getAllPairMJ(board.mjCommonList.FindAll(mj => GameConfig.isMagic(mj.id) || GameConfig.isBoss(mj.id))).Chunk(pairNum);
        var wanted = useMagicHolder ? board.layoutInfo.generateTileInfo.GetTilesDict((int)GameConfig.COLOR.MAGIC_HOLDER) : null;
        List<MahjongUnit2D> turned =
        [
            .. pairs.OrderBy(mjs => Places(mjs), Compare(tileComplexity))
                .OrderByDescending(mjs => wanted is not null && mjs.All(mj => wanted.ContainsKey(mj.Pos)))
                .Take(pair).SelectMany(mjs => mjs),
        ];
        foreach (var mjs in turned.Chunk(pairNum))
        {
            var id = currentBossTileIDs[Util.Random(0, currentBossTileIDs.Count)];
            foreach (var mj in mjs)
                board.SetMJID(mj, id, ignoreSprite: true);
        }
        Util.LogF("generateMagicMJ: expect:{0}, real:{1}", pairNum * pair, turned.Count);
        return turned;
    }

    private TileListCmp Compare(int complexity) =>
        new(MahjongLayout.CalComplexityByWeight(board.layout), complexity, config.bossTileComplexityRange);

    private static List<Int3> Places(IEnumerable<MahjongUnit2D> mjs) => [.. mjs.Select(mj => mj.Pos)];

    // --- The pair that opens boss time

    private List<MahjongUnit2D> findAllBossMJ() => board.mjList.FindAll(mj => GameConfig.isBoss(mj.id));

    /// <summary>The pair that is there, or a new one.</summary>
    /// <param name="ignoreMJSprite">It still shows its old faces.</param>
    public List<MahjongUnit2D> tryGenerateBossMJ(bool ignoreMJSprite)
    {
        if (findAllBossMJ() is { Count: > 0 } there)
            return there;
        var pair = choosePair();
        pair.ForEach(mj => board.SetMJID(mj, BossTile, ignoreMJSprite));
        return pair;
    }

    /// <summary>Plays the board out and takes, of the pairs that went, one that is hidden as well as wanted.</summary>
    private List<MahjongUnit2D> choosePair()
    {
        if (board.mjCommonList.Count < pairNum)
        {
            Util.Log("tryGenerateBossMJ: no enough mj");
            return [];
        }
        var copy = board.layout.Copy();
        copy.SkipUpdateFreeTiles = false;
        var moves = new List<List<Tile>>();
        MahjongLayout.simulationDisposeTilesProcess(copy, [], moves);
        var places = moves.FindAll(move => move.Count == pairNum).ConvertAll(move => move.ConvertAll(tile => tile.pos));
        if (places.Count > 0)
            return GameHelper.GetRealbodyMJs(board, places.Min(Compare(config.bossTileComplexity))!);

        var open = board.getSurfaceMjExcept(board.mjRockList);
        var first = open.Count > 0 ? open[Util.Random(0, open.Count)] : board.mjCommonList[0];
        return board.getPairMJExcept(first) is { } second ? [first, second] : [];
    }

    /// <summary>Boss tiles that the level has placed look like others until the witch shows them.</summary>
    public void prepareBossMJ()
    {
        var face = GameConfig.AllCommonMJIDs[Util.Random(0, GameConfig.AllCommonMJIDs.Count)];
        foreach (var mj in findAllBossMJ())
        {
            mj.setId(face);
            mj.setId(BossTile, ignoreSprite: true);
        }
    }
}
