using SkiaSharp;

namespace LanternTiles;

/// <summary>Each layer below the highest one is a little darker, so that the player sees what lies on what.</summary>
public sealed class LayerShades(GameScene2D board)
{
    private static readonly SKColor[] shades = [SKColors.White, new(0xf3, 0xe6, 0xd3), new(0xe2, 0xcf, 0xb4), new(0xd0, 0xba, 0x9c)];

    private int highest = -1;

    /// <summary>The tiles were laid out or put in order anew.</summary>
    public void Apply()
    {
        highest = Highest;
        foreach (var mj in board.mjList)
            mj.mjImage.Colour = ShadeOf(mj);
    }

    /// <summary>A tile has gone. After the last one of its layer there is more light on the others.</summary>
    public void Brighten()
    {
        if (Highest == highest)
            return;
        highest = Highest;
        foreach (var mj in board.mjList)
            mj.Play(mj.mjImage.ColourTo(ShadeOf(mj), 0.4f));
    }

    private int Highest => board.mjList.Count == 0 ? 0 : board.mjList.Max(static mj => mj.Pos.y);

    private SKColor ShadeOf(MahjongUnit2D mj) => shades[Math.Clamp(highest - mj.Pos.y, 0, shades.Length - 1)];
}
