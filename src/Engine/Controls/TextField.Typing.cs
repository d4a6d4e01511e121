using System.Globalization;

namespace LanternTiles.Engine;

// What letters and keys do to the text.
public sealed partial class TextField
{
    private int Chosen => isAllChosen ? text.Length : 0;

    /// <summary>The ends of the signs beside the caret. An emoji is one sign, though it counts as several letters.</summary>
    private int SignBefore => StringInfo.ParseCombiningCharacters(text).LastOrDefault(start => start < caret);
    private int SignAfter => caret + StringInfo.GetNextTextElementLength(text, caret);

    private void TakeTyped()
    {
        foreach (var stroke in Input.TakeTyped())
        {
            if (stroke.Key is Key.Enter or Key.KeypadEnter)
            {
                if (IsSelected)
                    Input.Selected = null;
                return;
            }
            if (stroke.Key is { } key)
                Take(key);
            else
                Write(stroke.Letters);
        }
    }

    private void Take(Key key)
    {
        switch (key)
        {
            case Key.Backspace:
                Replace(Math.Max(Chosen, caret - SignBefore), 0, "");
                break;
            case Key.Delete:
                Replace(Chosen, SignAfter - caret, "");
                break;
            case Key.Left:
                MoveCaret(SignBefore);
                break;
            case Key.Right:
                MoveCaret(SignAfter);
                break;
            case Key.Home:
                MoveCaret(0);
                break;
            case Key.End:
                MoveCaret(text.Length);
                break;
        }
    }

    private void MoveCaret(int place)
    {
        caret = Math.Clamp(place, 0, text.Length);
        isAllChosen = false;
        Show();
    }

    private void Write(string letters)
    {
        if (letters != "")
            Replace(Chosen, 0, string.Concat(letters.Normalize().Where(sign => !char.IsControl(sign)))); // pasted text may have several lines
    }

    /// <summary>Puts something in the place of the letters around the caret, as far as there is room.</summary>
    private void Replace(int before, int after, string with)
    {
        var start = Math.Max(0, caret - before);
        var end = Math.Min(text.Length, caret + after);
        if (MaxLength > 0)
            with = Begin(with, MaxLength - text.Length + end - start);
        var changed = text[..start] + with + text[end..];
        caret = start + with.Length;
        isAllChosen = false;
        if (changed == text)
            Show();
        else
            Text = changed;
    }
}
