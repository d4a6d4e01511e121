namespace LanternTiles;

/// <summary>The pieces that tricks are made of: one chooses tiles, another changes them.</summary>
public static partial class GameMechanics
{
    public interface IMJUnitSelector
    {
        /// <summary>Null when there are too few.</summary>
        List<MahjongUnit2D>? SelectMJ();
    }

    public interface IMJUnitOperator
    {
        /// <summary>Changes the tiles without a sign of it.</summary>
        void OperateMJ(List<MahjongUnit2D>? mjs);

        /// <summary>Shows the change. Tiles may have gone meanwhile.</summary>
        void PlayEffect(List<MahjongUnit2D>? mjs);
    }

    public interface IMJUnitFilter
    {
        /// <summary>The operator can't take that tile.</summary>
        bool Filter(MahjongUnit2D mj);
    }
}
