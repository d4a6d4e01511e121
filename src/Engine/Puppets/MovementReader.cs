/*
 * Turns the text lines of one movement into the timelines of a Movement. ReadLine sorts a line by
 * its head: a time gives poses of body parts, the name of a joint gives keys for that joint,
 * anything else is a piece. These paths meet in ReadValues, which stores keys by word and time.
 * Joints and pieces collect from line to line, so Finish belongs after the last one. Text that
 * can't be read ends in an exception.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>Reads the lines of one movement: poses, which begin with a time, and the others, which begin with what moves.</summary>
internal sealed class MovementReader(Movement movement, Body body, Ease ease)
{
    private readonly Dictionary<int, Keys> joints = [];
    private readonly List<Piece> pieces = [];

    public void ReadLine(string head, string rest)
    {
        if (char.IsDigit(head[0]) || head[0] == '.')
            ReadPoses(Words(head), rest);
        else if (body.Find(head) is >= 0 and var joint)
            ReadKeys(rest, KeysOf(joint), joint);
        else
            pieces.Add(ReadPiece(Words(head), rest));
    }

    /// <summary>
    /// A loop passes null, so a word whose first key comes late gets no added key; otherwise it
    /// starts with its rest value at 0.
    /// </summary>
    public Movement Finish() => movement with
    {
        Body = [.. joints.Select(joint => new BodyMove(joint.Key, Timelines(joint.Value, movement.Loops ? null : 0)))],
        Pieces = [.. pieces],
    };

    // 0.3: head turn 4, arm move 0 2
    // 0 to 3 by 1.5: head turn 4 | head turn -4
    private void ReadPoses(string[] when, string text)
    {
        // A single time gets a step of 1 so that the loop below runs once: the next time already
        // lies past the end.
        var (first, last, step) = when switch
        {
            [var time] => (Number(time), Number(time), 1f),
            [var from, "to", var to, "by", var by] => (Number(from), Number(to), Number(by)),
            _ => throw new InvalidDataException($"\"{string.Join(' ', when)}\" is no time"),
        };
        var poses = text.Split('|');
        // Poses take turns: "0 to 3 by 1.5" with two poses gives the first at 0, the second at 1.5
        // and the first again at 3. The small margin keeps the last time when float arithmetic
        // lands just above it.
        for (var i = 0; first + i * step <= last + 0.0001f; i++)
        {
            foreach (var entry in poses[i % poses.Length].Split(','))
            {
                var words = Words(entry);
                var joint = body.Find(words[0]) is >= 0 and var found ? found : throw new InvalidDataException($"there is no part {words[0]}");
                // Rounding lets a computed time meet the same time written in another line, so
                // that the later key replaces the earlier one instead of standing beside it.
                ReadValues(words[1..], MathF.Round(first + i * step, 4), KeysOf(joint), joint);
            }
        }
    }

    // 0 scale 0.2 | 0.4 scale 1 out-back
    private void ReadKeys(string text, Keys keys, int joint)
    {
        foreach (var key in text.Split('|'))
        {
            var words = Words(key);
            ReadValues(words[1..], Number(words[0]), keys, joint);
        }
    }

    private void ReadValues(string[] words, float time, Keys keys, int joint)
    {
        var fresh = new List<Word>(); // values that no ease was named for yet
        for (var i = 0; i < words.Length; i++)
        {
            if (WordCalled(words[i]) is not { } word)
            {
                // An ease counts for the values since the last ease: in "move 0 2 scale 1
                // out-back" both words get it. Values after it begin again with the default ease.
                var named = EaseCalled(words[i]);
                foreach (var before in fresh)
                    keys[before][time] = keys[before][time] with { Ease = named };
                fresh.Clear();
                continue;
            }
            var (x, lastX) = word == Word.Show ? Look(joint, words[++i]) : Range(words[++i]);
            // Move needs two numbers. Scale takes a second only when one follows: "scale 0.2" sets
            // both axes, "scale 1 0.5" sets them apart. Other words repeat their value in y.
            var hasTwo = word == Word.Move || word == Word.Scale && i + 1 < words.Length && IsNumber(words[i + 1]);
            var (y, lastY) = hasTwo ? Range(words[++i]) : (x, lastX);
            if (!keys.TryGetValue(word, out var timeline))
                keys[word] = timeline = [];
            timeline[time] = new TimelineKey(time, new Vector2(x, y), new Vector2(lastX, lastY), ease);
            fresh.Add(word);
        }
    }

    // effect/spark x8 each 0.1 at 0 -20..20 tint ee5f63 with title: ...
    // view: ...
    // node title: ...
    private Piece ReadPiece(string[] head, string text)
    {
        var keys = new Keys();
        ReadKeys(text, keys, joint: -1);
        // The earliest key of its words is where the piece starts. With alpha from 0.2 and move
        // from 0.5 that is 0.2, and move gets a rest key there, in a loop too.
        var start = keys.Values.Min(timeline => timeline.Keys[0]);
        var piece = new Piece(Timelines(keys, start), start) { Number = pieces.Count };
        switch (head)
        {
            case ["view"]:
                return piece with { Node = "" };
            case ["node", var name]:
                return piece with { Node = name };
        }
        piece = WithPicture(piece, head[0]);
        for (var i = 1; i < head.Length; i++)
        {
            // A value is read by stepping i past its option, so the reads must stay in the order
            // of the text: "at" takes x, then y.
            piece = head[i] switch
            {
                ['x', .. var number] => piece with { Copies = (int)Number(number) },
                "each" => piece with { Each = Number(head[++i]) },
                "at" => At(piece, Range(head[++i]), Range(head[++i])),
                "tint" => piece with { Tint = SKColor.Parse(head[++i]) },
                "with" => piece with { Node = head[++i] },
                var other => throw new InvalidDataException($"can't read \"{other}\""),
            };
        }
        return piece;
    }

    private static Piece At(Piece piece, (float Min, float Max) x, (float Min, float Max) y) =>
        piece with { AtMin = new Vector2(x.Min, y.Min), AtMax = new Vector2(x.Max, y.Max) };

    /// <summary>A whole picture, or a group of it: "effect/curtain#left". Its middle stands at the place of the puppet.</summary>
    private static Piece WithPicture(Piece piece, string path)
    {
        var file = path.Split('#')[0];
        var art = Assets.Load<PuppetArt>(file) ?? throw new InvalidDataException($"there is no picture {file}");
        // DrawPieces centres the picture before it turns it, so pivots count from the middle: in a
        // picture of 200 by 100, (100, 90) becomes (0, 40).
        var middle = art.Size / 2;
        if (file == path)
            return piece with { Art = new(() => (Picture?)Assets.Find(typeof(Picture), file)), Pivot = art.Pivot - middle };
        var name = path[(file.Length + 1)..];
        var part = art.Find(name) ?? throw new InvalidDataException($"there is no group {path}");
        return piece with { Art = PuppetArt.PictureOf(file, name), Pivot = part.Joint - middle };
    }

    /// <param name="start">From here on every word is at rest until its first key; in a loop of the body it runs round instead.</param>
    private Timeline[] Timelines(Keys keys, float? start)
    {
        foreach (var (word, timeline) in keys)
        {
            if (start is { } time && timeline.Keys[0] > time)
                timeline[time] = new TimelineKey(time, Pose.RestOf(word), Pose.RestOf(word), Ease.Linear);
        }
        return [.. keys.Select(word => new Timeline(word.Key, [.. word.Value.Values], movement.Length, movement.Loops))];
    }

    /// <summary>
    /// Pose lines and joint lines that name the same joint share one set of keys and can replace
    /// each other's values.
    /// </summary>
    private Keys KeysOf(int joint)
    {
        if (!joints.TryGetValue(joint, out var keys))
            joints[joint] = keys = [];
        return keys;
    }

    /// <summary>
    /// Both ends of the range are the same number, so chance has nothing to choose between. A piece
    /// comes with joint -1, so "show" throws there.
    /// </summary>
    private (float, float) Look(int joint, string name)
    {
        var look = joint < 0 ? null : body.FindLook(joint, name);
        return look is { } number ? (number, number) : throw new InvalidDataException($"there is no look {name}");
    }

    /// <summary>The engine's eases, as "out-back"; "jump" is all at once.</summary>
    public static Ease? EaseCalled(string name)
    {
        if (name == "jump")
            return null;
        // Enum.TryParse would also take a number as text, so numbers are ruled out first.
        return !IsNumber(name) && Enum.TryParse<Ease>(name.Replace("-", ""), ignoreCase: true, out var ease)
            ? ease
            : throw new InvalidDataException($"can't read \"{name}\"");
    }

    public static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private static Word? WordCalled(string name) => !IsNumber(name) && Enum.TryParse<Word>(name, ignoreCase: true, out var word) ? word : null;

    private static bool IsNumber(string text) => text[0] is '-' or '.' || char.IsDigit(text[0]);

    /// <summary>"3", or "3..5" for a value between the two.</summary>
    private static (float Min, float Max) Range(string text) => text.IndexOf("..") is > 0 and var dots
        ? (Number(text[..dots]), Number(text[(dots + 2)..]))
        : (Number(text), Number(text));

    private static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>The keys of each word, by time. Of two keys for the same time the later line counts.</summary>
    private sealed class Keys : Dictionary<Word, SortedList<float, TimelineKey>>;
}
