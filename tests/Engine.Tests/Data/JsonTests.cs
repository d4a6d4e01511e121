/*
 * Tests Json, which writes the fields of objects to text, reads them back and lays partial text
 * over an existing object. Record holds a field of nearly every kind, both those that are written
 * and those that are left out. The tests fix the exact text, the defaults for missing members, and
 * that text of a wrong shape throws a FormatException.
 */
using System.Globalization;
using System.Numerics;

namespace LanternTiles.Engine.Tests;

public class JsonTests
{
    /// <summary>
    /// The value 7 differs from the position 1, so the text shows that enums are written as their
    /// numbers.
    /// </summary>
    public enum Suit { None, Bamboo = 7 }

    public class Base
    {
        public int first;
        public float rate = 1.5f;
    }

    public class Inner
    {
        public int a = 3;
        public string? b;
    }

    public struct Cell
    {
        public Int3 pos;
        public Suit suit;
    }

    /// <summary>
    /// Constants, statics, delegates, dictionaries, properties and fields marked NonSerialized
    /// don't appear in the text; the rest do, with those of Base first.
    /// </summary>
    public class Record : Base, IJsonHooks
    {
        public const string Kind = "constant";
        public static int Shared = 1;
        public string? text;
        public bool flag;
        public long big;
        public Suit suit;
        public Vector3 at;
        public List<Suit>? suits;
        public Cell[]? cells;
        public Dictionary<int, int> map = new() { [1] = 2 };
        public Action? callback;
        [NonSerialized] public int hidden = 5;
        public Inner? inner;
        public List<Record>? more;
        public int sum;
        public int Property { get; set; } = 9;

        /// <summary>
        /// The hooks show when they run: first = -4 gives sum -3 before writing, and after reading
        /// hidden becomes -6. Had AfterRead come before the fields were set, hidden would be 0.
        /// </summary>
        void IJsonHooks.BeforeWrite() => sum = first + 1;
        void IJsonHooks.AfterRead() => hidden = sum * 2;
    }

    /// <summary>
    /// Null fields are written as empty values: a string as "", a list as [], and inner as an
    /// object with its defaults. The sum of 1 comes from BeforeWrite.
    /// </summary>
    private const string Empty =
        """{"first":0,"rate":1.5,"text":"","flag":false,"big":0,"suit":0,"at":{"x":0,"y":0,"z":0},"suits":[],"cells":[],"inner":{"a":3,"b":""},"more":[],"sum":1}""";

    [Fact]
    public void Writes_fields_in_declared_order_and_nothing_absent() => Assert.Equal(Empty, Json.Write(new Record()));

    [Fact]
    public void Reads_back_what_it_wrote_also_where_a_comma_parts_the_decimals()
    {
        var before = CultureInfo.CurrentCulture;
        // German writes 0,1 for 0.1, which would break the JSON if the current culture were used.
        // The finally block restores the old one even if an assertion fails.
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        try
        {
            // The values are hard ones: a quote and a line break that need escaping, signs that
            // must stay readable, a long beyond the exact range of a double, and a number that may
            // be written with an exponent.
            var record = new Record
            {
                first = -4, rate = 0.1f, text = "\"Lampe\"\n灯笼 </b>", flag = true, big = long.MaxValue, suit = Suit.Bamboo,
                at = new Vector3(1.25f, -2, 1e-7f), suits = [Suit.Bamboo, Suit.None], cells = [new Cell { pos = new Int3(4, 1, 6), suit = Suit.Bamboo }],
                inner = new Inner { a = 8 }, more = [new Record { first = 2 }],
            };
            var text = Json.Write(record);
            Assert.StartsWith("""{"first":-4,"rate":0.1,"text":"\"Lampe\"\n灯笼 </b>","flag":true""", text);
            // The space before "cells" keeps its quote apart from the delimiter of the raw string,
            // and Trim takes it away again.
            Assert.Contains(""" "cells":[{"pos":{"x":4,"y":1,"z":6},"suit":7}],"inner":{"a":8,"b":""} """.Trim(), text);

            var copy = Json.Read<Record>(text);
            // The texts are compared because null and empty fields look the same in them, though
            // the objects differ: a null string comes back as "".
            Assert.Equal(text, Json.Write(copy));
            Assert.Equal(record.at, copy.at);
            Assert.Equal(record.cells, copy.cells);
            Assert.Equal(-6, copy.hidden); // AfterRead ran with the fields set
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    [Fact]
    public void Missing_and_null_members_keep_defaults_and_unknown_ones_are_skipped()
    {
        // The unknown member is skipped with all that is nested in it. A missing list stays null,
        // but {} is read as an empty one.
        var record = Json.Read<Record>(""" { "new": {"x":[1,{}]}, "text": null, "inner": {"b":"z"}, "more":[{}], "cells":{}, "first": 2 } """);
        Assert.Equal((2, 1.5f, null, null), (record.first, record.rate, record.text, record.suits));
        Assert.Equal((3, "z"), (record.inner!.a, record.inner.b));
        Assert.Empty(record.cells!); // a script's empty list
        Assert.Equal(3, record.more![0].inner!.a);
        // A null entry in a list becomes a record with defaults, even with its inner object made.
        Assert.Equal(3, Json.Read<Record>("""{"more":[null]}""").more![0].inner!.a);
    }

    [Fact]
    public void An_overlay_changes_only_what_it_names_and_replaces_lists()
    {
        var record = new Record { first = 1, text = "old", suits = [Suit.Bamboo, Suit.Bamboo], inner = new Inner { a = 1, b = "kept" } };
        var inner = record.inner;
        // An inner object is changed in place, so others that hold it see the change and b is
        // kept. A list is replaced as a whole: two suits become one.
        Json.Overlay("""{"inner":{"a":2},"suits":[0]}""", record);
        Assert.Equal((1, "old", 2, "kept"), (record.first, record.text, record.inner.a, record.inner.b));
        Assert.Same(inner, record.inner);
        Assert.Equal([Suit.None], record.suits);

        // Both texts give a good value for first before they fail. It must stay 1, so an overlay
        // takes effect entirely or not at all.
        Assert.Throws<FormatException>(() => Json.Overlay("""{"first":5,"text":"half""", record));
        Assert.Throws<FormatException>(() => Json.Overlay("""{"first":5,"flag":"no flag"}""", record));
        Assert.Equal(1, record.first);
    }

    /// <summary>
    /// Values aren't converted to fit: no string for a number, no fraction for an int, no number
    /// for a bool. 3000000000 is above the int limit of 2,147,483,647. An object may stand for a
    /// list only when it is empty, so {"a":1} fails. Text after the root value is refused too.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("[]")]
    [InlineData("{} {}")]
    [InlineData("""{"first":1""")]
    [InlineData("""{"first":"1"}""")]
    [InlineData("""{"first":1.5}""")]
    [InlineData("""{"first":3000000000}""")]
    [InlineData("""{"flag":1}""")]
    [InlineData("""{"text":[]}""")]
    [InlineData("""{"text":"\ud800"}""")] // half a sign
    [InlineData("""{"suits":{"a":1}}""")]
    [InlineData("""{"at":{"x":"1"}}""")]
    public void Text_of_another_shape_is_a_format_error(string text) =>
        Assert.Throws<FormatException>(() => Json.Read<Record>(text));
}
