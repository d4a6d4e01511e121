using System.Numerics;
using SkiaSharp;

namespace LanternTiles;

/// <summary>A slot of the rune bar. It lights up when a pair of its rune was matched.</summary>
public class Rune2D : Behaviour
{
    private static readonly SKColor[] lightColors =
    [
        new(14, 166, 0), new(14, 166, 0), new(8, 99, 255), new(8, 99, 255), new(109, 8, 255), new(138, 213, 255),
        new(226, 49, 0), new(255, 78, 222), new(118, 103, 0), new(118, 103, 0), new(204, 81, 0), new(204, 81, 0),
        new(0, 120, 95), new(120, 0, 20), new(120, 0, 20),
    ];

    public Image imgBG = null!;
    public Image imgLight = null!;

    /// <summary>By the number of the rune.</summary>
    public List<Picture> lstBGSprite = [], lstLightSprite = [];
    public PuppetData pbPSLight = null!;

    private int index;

    /// <summary>The tile id of the rune.</summary>
    public int id { get; private set; }

    /// <summary>It is lit, or the light is on its way.</summary>
    public bool IsUsed { get; set; }

    public Node goLight => imgLight.Node;

    public void init(int id)
    {
        this.id = id;
        index = GameConfig.getColorAndValue(id).value - 1;
        imgBG.Picture = lstBGSprite[index];
        imgLight.Picture = lstLightSprite[index];
    }

    public void active() => goLight.IsActive = true;

    /// <summary>Flares up in a light of the rune's colour.</summary>
    public void flash()
    {
        var flare = new Node("flash", Util.getCurrentCanvas()) { WorldPosition = goLight.WorldPosition }
            .Add(new Particles { Data = pbPSLight, Colour = Lighten(lightColors[index]) });
        flare.Node.Destroy(flare.Length);

        static SKColor Lighten(SKColor colour) =>
            new((byte)(128 + colour.Red / 2), (byte)(128 + colour.Green / 2), (byte)(128 + colour.Blue / 2));
    }
}

public partial class GameScene2D
{
    /// <summary>The slots in one row about the middle of the bar, which is as long as they need.</summary>
    private void updateRunes()
    {
        if (lstRune.Count == 0)
            return;
        var distance = runeScaleRate * lstRune[0].Node.Size.X - 5;
        for (var i = 0; i < lstRune.Count; i++)
            lstRune[i].Node.Position = new Vector2(distance * (i - (lstRune.Count - 1) / 2f), 0);
        runeBG.Size = runeBG.Size with { X = distance * Math.Max(lstRune.Count, 3) + 40 };
    }
}
