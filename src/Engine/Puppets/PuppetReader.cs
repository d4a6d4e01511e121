/*
 * Builds a PuppetData from the text of a puppet file. One reader serves the whole job: ReadLines
 * cleans and numbers the lines, and ReadLine adds to the reader's lists or hands a line with a
 * colon to the movement that began last. A "movements" line sends another file through the same
 * reader, so its movements and its ease carry over into the file that borrows it.
 */
using System.Text.RegularExpressions;

namespace LanternTiles.Engine;

/// <summary>Reads puppet files. Their notation is described in notation.md.</summary>
internal sealed partial class PuppetReader
{
    private readonly List<(string Name, string Path)> skins = [];
    private readonly List<MovementReader> movements = [];
    private Body? body;
    private Ease ease = Ease.Linear;

    public static PuppetData Read(string file, string text)
    {
        var reader = new PuppetReader();
        reader.ReadLines(file, text, isBorrowed: false);
        return new PuppetData(file, reader.Body, reader.movements.Select(movement => movement.Finish()));
    }

    /// <summary>
    /// Made on first need, by the first movement or at the end of Read, so that movements and
    /// finished data share one.
    /// </summary>
    private Body Body => body ??= new Body(skins);

    private void ReadLines(string file, string text, bool isBorrowed)
    {
        var number = 0;
        foreach (var line in text.Split('\n'))
        {
            number++;
            var content = Remark().Replace(line, "").Trim();
            if (content == "")
                continue;
            try
            {
                ReadLine(content, isBorrowed);
            }
            catch (Exception error) when (error is InvalidDataException or FormatException or IndexOutOfRangeException)
            {
                throw new InvalidDataException($"{file}, line {number}: {error.Message}", error);
            }
        }
    }

    private void ReadLine(string line, bool isBorrowed)
    {
        // Looked for before all else, so none of the forms below can hold a colon, not even in a
        // path.
        if (line.IndexOf(':') is >= 0 and var colon)
        {
            var movement = movements.LastOrDefault() ?? throw new InvalidDataException("no movement has begun");
            movement.ReadLine(line[..colon].Trim(), line[(colon + 1)..]);
            return;
        }
        switch (line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            case ["picture", var path]:
                if (!isBorrowed)
                    skins.Add(("default", path));
                break;
            case ["skin", var name, var path]:
                if (!isBorrowed)
                    skins.Add((name, path));
                break;
            case ["ease", var name]:
                ease = MovementReader.EaseCalled(name) ?? ease;
                break;
            case ["movements", var path]:
                ReadLines(path, Assets.Load<string>(path) ?? throw new InvalidDataException($"no file {path}"), isBorrowed: true);
                break;
            case [var name, var length, ("once" or "loop" or "always") and var kind, .. var rest]:
                // "walk 1.5 loop then idle" gives a looping movement of length 1.5 with Then =
                // "idle"; "always" loops too.
                movements.Add(new MovementReader(new Movement(name, MovementReader.Number(length), kind != "once")
                {
                    IsAlways = kind == "always",
                    Then = rest is ["then", var next] ? next : null,
                }, Body, ease));
                break;
            default:
                throw new InvalidDataException($"can't read \"{line}\"");
        }
    }

    /// <summary>
    /// A # within a word, as in "a#b", begins no remark.
    /// </summary>
    [GeneratedRegex(@"(^|\s)#.*")]
    private static partial Regex Remark();
}
