namespace LanternTiles;

// What a deal is asked for and what it gives back.
public partial class MahjongLayout
{
    /// <summary>Whether flowers and seasons are dealt.</summary>
    public enum SpecialType { Neither, Season, Flower, Both }

    /// <summary>How the two tiles of a pair are chosen.</summary>
    public enum DifficultyArithmetic { Original, PhysicsDistance }

    public struct ShuffleParam
    {
        /// <summary>A level is being dealt: fixed faces stay and no relaxed selector helps.</summary>
        public bool IsGenerate;

        /// <summary>Relaxed selectors are allowed, and a result is accepted by its step count.</summary>
        public bool IsIgnoreFillAll;
        public int MinStep;
        public int MaxStep;
        public PrebuildInfoUnit? PrebuildInfoUnit;

        /// <summary>Ends the search before its next attempt; it then has no result.</summary>
        public CancellationToken Cancel;

        public readonly int LegalMaxStep =>
            IsIgnoreFillAll && MaxStep >= MinStep && MaxStep >= 1 ? MaxStep : int.MaxValue;

        /// <summary>Whether an attempt that needed help after this many steps is good enough.</summary>
        public readonly bool IsStepAccepted(int step) => IsIgnoreFillAll && step >= MinStep && step <= LegalMaxStep;

        public readonly bool IsAccepted(ShuffleResult result) =>
            IsIgnoreFillAll ? result.IsFillAll && IsStepAccepted(result.Step) : result.IsSuccess;
    }

    /// <summary>A snapshot of the game state that a deal simulates.</summary>
    public class Memoment
    {
        public int CurrentStep;
        public OrderedDictionary<Int3, MahjongLayoutTools.Memoment>? SpriteHomeMemoments;
        public OrderedDictionary<Int3, MahjongLayoutTools.Memoment>? LockMemoments;
        public OrderedDictionary<Int3, MahjongLayoutTools.Memoment>? KeyMemoments;
        public Dictionary<Int3, int>? Goblins;
    }

    public class ShuffleResult : Memoment
    {
        /// <summary>A relaxed selector had to help.</summary>
        public bool IsUseOptional;

        /// <summary>Every tile was placed.</summary>
        public bool IsFillAll;

        /// <summary>How many steps the strict selector managed.</summary>
        public int Step;

        /// <summary>The placed tiles, in the order of placement.</summary>
        public OrderedDictionary<Int3, Tile> Result = [];

        /// <summary>The rule objects to install with the result; they fit only the layout that made it.</summary>
        public OrderedDictionary<Int3, DepInfo>? TileDeps;

        public bool IsSuccess => IsFillAll && !IsUseOptional;

        public virtual ShuffleResult Clone()
        {
            var clone = (ShuffleResult)MemberwiseClone();
            clone.Result = new(Result);
            clone.TileDeps = TileDeps is null ? null : new(TileDeps);
            return clone;
        }
    }

    /// <summary>How far apart the tiles of a pair lie, by difficulty.</summary>
    public class Config
    {
        public GameDifficultyUnit[] data = [];

        public GameDifficultyUnit? getDataByDifficulty(int difficult) =>
            data.FirstOrDefault(unit => unit.difficulty == difficult);
    }

    public class GameDifficultyUnit
    {
        public int difficulty;

        /// <summary>The weights of the distance bands, nearest first.</summary>
        public int[] weights = [];
    }
}
