using System.Numerics;

namespace LanternTiles;

/// <summary>The pet beside the boosters, and what takes their place while it waits for the player's word.</summary>
public class PetPanel : Behaviour
{
    /// <summary>The boosters are so large beside a pet, and stand there.</summary>
    private const float ItemScale = 0.82f;
    private static readonly Vector2 itemPlace = new(-78, -2);

    /// <summary>Seconds until the boosters take taps again: the second half of a double click was meant for the question that hid them.</summary>
    private const float WakeTime = 0.7f;

    /// <summary>Where the pet's button goes.</summary>
    public Node btnPet = null!;
    public Node downBtnList = null!;

    /// <summary>The panel; the arrow from the pet to its tile.</summary>
    public Node pointer = null!, arrow = null!;
    public Button btnThrow = null!, btnCancel = null!;

    /// <summary>How many tiles the pet will take, for skills that are aimed.</summary>
    public Node taken = null!;
    public Text takenNum = null!;

    /// <summary>There the hand of the tutorial points, beside the words on the button.</summary>
    public Node fingertip = null!;

    /// <summary>Light around the board.</summary>
    public Node goPetEffect = null!, goFreeOutEffect = null!;

    /// <summary>Frames for tiles that the pet will take, and for those that it may take.</summary>
    public Template goSkillSelectFrame = null!, pbSkillPreviewEffect = null!;
    public Template doublePointsPb = null!;

    /// <summary>The pet sets out.</summary>
    public PuppetData confirmSkillPb = null!;

    /// <summary>What each pet does to a tile that it takes.</summary>
    public PuppetData hareTakes = null!, moleTakes = null!, snailTakes = null!, catTakes = null!, mothTakes = null!;

    private Tween? waking;

    public void MakeRoom()
    {
        downBtnList.Scale = new Vector2(ItemScale);
        downBtnList.Position = itemPlace;
        foreach (var item in downBtnList.AllBelow<ItemButton>())
            item.existNode.Scale = item.coinFrame.Node.Scale = new Vector2(1 / ItemScale); // numbers stay as large as they were
    }

    public void Show(bool canCancel, bool withArrow)
    {
        downBtnList.IsActive = false;
        pointer.IsActive = true;
        arrow.IsActive = taken.IsActive = withArrow;
        btnCancel.Node.IsActive = canCancel;
    }

    public void Hide()
    {
        if (pointer.IsActive)
        {
            waking?.Kill();
            downBtnList.IsInteractable = false;
            waking = After(WakeTime, () => downBtnList.IsInteractable = true);
        }
        downBtnList.IsActive = true;
        pointer.IsActive = arrow.IsActive = goPetEffect.IsActive = false;
    }

    /// <param name="place">On the screen.</param>
    public void PointAt(Vector2 place)
    {
        var way = arrow.Parent!.ToLocal(place) - arrow.Position;
        arrow.Rotation = -MathF.Atan2(way.X, way.Y) * 180 / MathF.PI;
        arrow.Size = arrow.Size with { Y = way.Length() / arrow.Scale.Y };
    }

    public void PlayGoes()
    {
        var effect = new Node("goes", btnPet).Add(new Particles { Data = confirmSkillPb });
        effect.Node.Destroy(effect.Length);
    }
}
