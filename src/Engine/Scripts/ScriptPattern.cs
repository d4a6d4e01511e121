/*
 * Translates a script pattern into one .NET Regex and keeps it for later calls with the same text.
 * Of looks in the store first; otherwise the constructor walks the pattern once from left to
 * right, where AddItem moves at forward and appends to regex until the text is used up. Sets and
 * classes are gathered as spans in a SignSet, which writes itself out as escapes. A malformed
 * pattern throws a ScriptException and is not stored.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace LanternTiles.Engine;

/// <summary>
/// A pattern as scripts write it ("%d+"), turned into a regular expression: that one can be ended when it runs too long.
/// </summary>
internal sealed class ScriptPattern
{
    private const int MostKept = 200;

    /// <summary>
    /// The limit is part of the key because it is built into the Regex: after a change, a stored
    /// one would still run with the old limit.
    /// </summary>
    private static readonly Dictionary<(string Text, bool CanAnchor, TimeSpan Limit), ScriptPattern> known = [];

    private readonly string text;
    private readonly StringBuilder regex = new();
    /// <summary>
    /// Numbers of the captures begun but not closed yet, the innermost on top.
    /// </summary>
    private readonly Stack<int> open = [];
    private readonly List<bool> isPosition = []; // for each capture: "()" tells where it stands
    private int at;

    /// <param name="canAnchor">A "^" in front binds the pattern to the place where the search begins.</param>
    private ScriptPattern(string text, bool canAnchor, TimeSpan limit)
    {
        this.text = text;
        IsAnchored = canAnchor && text.StartsWith('^');
        // \G holds only where the search begins. Without canAnchor, AddItem reads the "^" as a
        // plain sign.
        if (IsAnchored)
        {
            at = 1;
            regex.Append(@"\G");
        }
        while (at < text.Length)
            AddItem();
        if (open.Count > 0)
            throw new ScriptException("unfinished capture");
        Regex = new Regex(regex.ToString(), RegexOptions.Singleline | RegexOptions.CultureInvariant, limit);
    }

    public Regex Regex { get; }
    public bool IsAnchored { get; }
    public int Captures => isPosition.Count;

    public bool IsPosition(int capture) => isPosition[capture - 1];

    public static ScriptPattern Of(string text, bool canAnchor = true)
    {
        var key = (text, canAnchor, ScriptHost.LongestCall);
        if (known.TryGetValue(key, out var pattern))
            return pattern;
        // Scripts can put together new patterns without end, so a full store is emptied and fills
        // again.
        if (known.Count >= MostKept)
            known.Clear();
        return known[key] = new ScriptPattern(text, canAnchor, ScriptHost.LongestCall);
    }

    private char Take(string missing) => at < text.Length ? text[at++] : throw new ScriptException($"malformed pattern ({missing})");

    private void AddItem()
    {
        var sign = text[at++];
        switch (sign)
        {
            case '(':
                // Only looks ahead: the next AddItem reads the ")" and closes the empty group,
                // whose index later gives the place.
                var isEmpty = at < text.Length && text[at] == ')';
                isPosition.Add(isEmpty);
                open.Push(isPosition.Count);
                regex.Append('(');
                break;
            case ')':
                if (!open.TryPop(out _))
                    throw new ScriptException("invalid pattern capture");
                regex.Append(')');
                break;
            // The sign is already taken, so this is the last one; an earlier "$" stands for
            // itself. \z is used since a "$" in a Regex also fits before a final line break.
            case '$' when at == text.Length:
                regex.Append(@"\z");
                break;
            case '%' when at < text.Length && text[at] == 'b':
                at++;
                AddBalance(Take("missing arguments to '%b'"), Take("missing arguments to '%b'"));
                break;
            case '%' when at < text.Length && text[at] == 'f':
                at++;
                AddFrontier();
                break;
            case '%' when at < text.Length && char.IsAsciiDigit(text[at]):
                AddRepeated(text[at++] - '0');
                break;
            default:
                regex.Append(sign switch
                {
                    '.' => ".",
                    '[' => ReadSet().ToString(),
                    '%' => ReadClass().ToString(),
                    _ => new SignSet(sign, sign).ToString(),
                });
                AddCount();
                break;
        }
    }

    /// <summary>
    /// Reached only after a single sign, class or set, so a "*" behind a capture or "%1" is a plain
    /// sign. In "a+?" the "?" is read as the next item and does not make the "+" lazy.
    /// </summary>
    private void AddCount()
    {
        if (at == text.Length || !"*+-?".Contains(text[at]))
            return;
        var count = text[at++];
        regex.Append(count == '-' ? "*?" : count.ToString());
    }

    /// <summary>"%1": what the capture holds stands here again.</summary>
    private void AddRepeated(int capture)
    {
        // Captures also counts those still open, hence the second check: "(a%1)" fails because
        // capture 1 has not ended.
        if (capture == 0 || capture > Captures || open.Contains(capture))
            throw new ScriptException($"invalid capture index %{capture}");
        regex.Append($@"(?:\{capture})");
    }

    /// <summary>"%b()": from a first sign to the last one that belongs to it.</summary>
    private void AddBalance(char first, char last)
    {
        var (begin, end) = (new SignSet(first, first), new SignSet(last, last));
        // Equal signs cannot nest, so the next one ends it. Otherwise depth grows at each inner
        // first sign and shrinks at each last one: in "(a(b)c)" it goes 0, 1, 0, and the final ")"
        // has nothing to take off, so the loop leaves it to the closing part. As a named group,
        // depth is numbered after the unnamed ones, which keeps "%1" right.
        if (first == last)
            regex.Append($"(?>{begin}{end.Others()}*{end})");
        else
            regex.Append($"(?>{begin}(?>{begin.And(end).Others()}|{begin}(?<depth>)|{end}(?<-depth>))*(?(depth)(?!)){end})");
    }

    /// <summary>"%f[set]": a place between a sign outside the set and one inside. Both ends of the text count as a zero sign.</summary>
    private void AddFrontier()
    {
        if (at == text.Length || text[at++] != '[')
            throw new ScriptException("missing '[' after '%f' in pattern");
        var set = ReadSet();
        // With zero in the set, the start of the text counts as inside, so a real sign must stand
        // before, while the end of the text fits: "%f[%W]" finds the end of "word". Without it,
        // the start fits and a real sign must follow.
        regex.Append(set.Has('\0') ? $@"(?<={set.Others()})(?={set}|\z)" : $"(?<!{set})(?={set})");
    }

    private SignSet ReadSet()
    {
        const string Missing = "missing ']'";
        var isInverse = at < text.Length && text[at] == '^';
        if (isInverse)
            at++;
        var set = SignSet.Empty;
        // A "]" in front belongs to the set: "[]]" holds just that sign. A "-" before the closing
        // "]" is a plain sign too, as in "[a-]".
        var isFirst = true;
        for (var sign = Take(Missing); sign != ']' || isFirst; sign = Take(Missing))
        {
            isFirst = false;
            if (sign == '%')
            {
                set = set.And(ReadClass());
            }
            else if (at + 1 < text.Length && text[at] == '-' && text[at + 1] != ']')
            {
                set = set.And(new SignSet(sign, text[at + 1]));
                at += 2;
            }
            else
            {
                set = set.And(new SignSet(sign, sign));
            }
        }
        return isInverse ? set.Others() : set;
    }

    /// <summary>What a "%" stands for with the sign behind it.</summary>
    private SignSet ReadClass()
    {
        var sign = Take("ends with '%'");
        // Without a class of that letter the sign stands for itself, as in "%.". Upper case
        // inverts a class: "%D" is everything but digits.
        if (SignSet.OfClass(char.ToLowerInvariant(sign)) is not { } set)
            return new SignSet(sign, sign);
        return char.IsAsciiLetterUpper(sign) ? set.Others() : set;
    }

    /// <summary>Signs, as spans from the first to the last of each.</summary>
    private sealed record SignSet(IReadOnlyList<(char First, char Last)> Spans)
    {
        /// <summary>
        /// A backward span such as "z-a" holds nothing; a set without spans is written as (?!),
        /// which never fits.
        /// </summary>
        public SignSet(char first, char last) : this(first <= last ? [(first, last)] : []) { }

        public static SignSet Empty { get; } = new([]);

        public static SignSet? OfClass(char letter) => letter switch
        {
            'a' => Of("azAZ"),
            'c' => Of("\0\u001f\u007f\u007f"),
            'd' => Of("09"),
            'g' => Of("!~"),
            'l' => Of("az"),
            'p' => Of("!/:@[`{~"),
            's' => Of("\t\r  "),
            'u' => Of("AZ"),
            'w' => Of("azAZ09"),
            'x' => Of("afAF09"),
            _ => null,
        };

        /// <summary>
        /// Two signs make one span, so the length must be even: "azAZ" gives a-z and A-Z.
        /// </summary>
        private static SignSet Of(string ends) => new([.. ends.Chunk(2).Select(pair => (pair[0], pair[1]))]);

        public bool Has(char sign) => Spans.Any(span => span.First <= sign && sign <= span.Last);

        public SignSet And(SignSet other) => new([.. Spans, .. other.Spans]);

        public SignSet Others()
        {
            var others = new List<(char, char)>();
            // The first char not covered yet. For 0-9 and 5-5 the first gap ends at "/", next
            // becomes ":" and Max keeps it there, then the last gap starts at ":". It is an int
            // because it passes char.MaxValue when a span reaches the end.
            var next = 0;
            foreach (var (first, last) in Spans.Order())
            {
                if (first > next)
                    others.Add(((char)next, (char)(first - 1)));
                next = Math.Max(next, last + 1);
            }
            if (next <= char.MaxValue)
                others.Add(((char)next, char.MaxValue));
            return new(others);
        }

        /// <summary>As a regular expression has it.</summary>
        public override string ToString() => Spans.Count == 0
            ? "(?!)"
            : $"[{string.Concat(Spans.Select(span => $@"\u{(int)span.First:x4}-\u{(int)span.Last:x4}"))}]";
    }
}
