using System.Numerics;

namespace LanternTiles;

/// <summary>Darkens the screen, except for a rectangle that can be touched.</summary>
public class GuideMaskView : Behaviour
{
    /// <summary>The rectangle, with its light; the dark below it is twice as large as the screen, as it moves along.</summary>
    public Node highlight = null!;
    public HoleImage mask = null!;

    /// <summary>The rim of the light, which lies around it.</summary>
    public Node rim = null!;
    private static readonly Vector2 rimSize = new(40);

    public void light(Vector2 size, Vector2 pos, float alpha)
    {
        Node.WorldPosition = pos;
        highlight.Size = size;
        rim.Size = size + rimSize;
        mask.Alpha = alpha;
    }
}

/// <summary>Somebody explains the next step.</summary>
public class GuideSpeakView : Behaviour
{
    /// <summary>Places over and under the middle of a board, and how far the bubble reaches.</summary>
    private const float Upper = 320, Lower = -330, Reach = 160;

    private static readonly (string Key, string Name)[] speakerNames =
    [
        ("role_name_tansy", "Tansy"), ("role_name_cat", "Cat"), ("role_name_elf", "Elf"), ("role_name_goblin", "Goblin"),
        ("role_name_father", "Father"), ("role_name_hare", "Hare"), ("role_name_witch", "Witch"),
    ];

    public Node root = null!;
    public Text text = null!, txtSpeakerName = null!;
    public List<Picture> speakers = [];
    public Image goSpeaker = null!;

    /// <summary>The main speaker moves; the others show their faces.</summary>
    public Puppet guideAnim = null!;

    public void say(string key, Vector2 pos, int speaker)
    {
        var texts = LanguageMgr.getInstance();
        texts.ApplyLanguage(text, key);
        root.Position = pos;
        if (speaker < 0 || speaker >= speakerNames.Length)
        {
            Log.Error($"guide setSpeaker out of range: {speaker}");
            return;
        }
        txtSpeakerName.Value = texts.GetText(speakerNames[speaker].Key, speakerNames[speaker].Name);
        guideAnim.Node.IsActive = speaker == 0;
        goSpeaker.Node.IsActive = speaker != 0;
        goSpeaker.Picture = speakers[speaker];
        root.Scale = new Vector2(0.9f);
        root.Alpha = 0;
        Play(new Sequence().Append(root.FadeTo(1, 0.15f)).Join(root.ScaleTo(1, 0.2f).With(Ease.OutBack)));
    }

    /// <summary>Changes the side when the bubble hides that place.</summary>
    public void standClearOf(Vector2 place)
    {
        if (Math.Abs(root.Parent!.ToLocal(place).Y - root.Position.Y) < Reach)
            root.Position = root.Position with { Y = root.Position.Y > 0 ? Lower : Upper };
    }

    /// <summary>Fades; the player can go on meanwhile.</summary>
    public void close() => Play(root.FadeTo(0, 0.15f)).OnCompleted(Node.Destroy);
}
