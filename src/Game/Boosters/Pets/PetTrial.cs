using static LanternTiles.PetSkills;

namespace LanternTiles;

/// <summary>Tries on a copy of the board what a pet would do to it.</summary>
public static class PetTrial
{
    /// <summary>The level would be won, or a move would be left.</summary>
    /// <param name="targets">What the pet takes; null for skills that aren't aimed.</param>
    public static bool Saves(GameScene2D board, SkillID skill, SkillTargetInfo? targets)
    {
        if (skill is SkillID.DoubleScore or SkillID.Change2Gold)
            return false;
        if (skill is SkillID.NegativeDispose)
            return true; // chance decides which tiles go
        var trial = board.layout.Copy();
        (trial.SkipUpdateFreeTiles, trial.SkipUpdateLockTiles) = (false, false);
        Cast(trial, skill, targets?.targetList.ConvertAll(mj => mj.tile) ?? []);
        return trial.HasMove || MahjongLayout.CheckWin(trial, [.. board.mjSpriteList.Select(sprite => new Tile(sprite.Pos, sprite.id))]);
    }

    private static void Cast(MahjongLayout board, SkillID skill, List<Tile> tiles)
    {
        switch (skill)
        {
            case SkillID.FreeOut:
                board.CustomDep = FreeOut.RuleOf(board);
                break;
            case SkillID.Dessert:
                tiles.ForEach(tile => board.UpdateMJTile(tile.pos, (int)GameConfig.ITEM_REPLACE_DESSERT.Candy));
                break;
            case SkillID.Bubble:
                tiles.ForEach(tile => board.UpdateMJTile(tile.pos, (int)GameConfig.BUBBLE.Bubble));
                break;
            case SkillID.Change2Item:
                tiles.Take(MaxItems).ToList().ForEach(tile => board.UpdateMJTile(tile.pos, (int)GameConfig.ITEM_TABLET.TIPS));
                break;
            default:
                Strike(board, tiles);
                return;
        }
        board.LetGo();
    }

    /// <summary>The tiles go pair by pair, all in one turn.</summary>
    private static void Strike(MahjongLayout board, List<Tile> tiles)
    {
        board.IncreaseStep();
        while (tiles is [var first, ..])
        {
            tiles.RemoveAt(0);
            if (!board.IsTileExist(first.pos))
                continue; // the tile has gone with others
            var partner = tiles.FindIndex(tile => MahjongLayout.IsPair(first.value, tile.value));
            if (partner < 0)
            {
                board.TakeOut(first);
                continue;
            }
            board.TakeOut(first, tiles[partner]);
            tiles.RemoveAt(partner);
        }
    }
}
