/*
 * Walks a template's XML from its root node down and turns it into nested plans, which a
 * TemplateCopy later carries out for each copy. Child nodes are read by recursion; other elements
 * in a node become behaviours, and elements inside those become records. Every value ends as a
 * function that takes a copy: plain text is parsed once here, while references, records and lists
 * are resolved when a copy asks. The numbers that join references to nodes come from one list,
 * made after used templates are put in.
 */
using System.Collections;
using System.Xml;
using System.Xml.Linq;

namespace LanternTiles.Engine;

/// <summary>Turns the XML of a template into plans. Whatever is wrong in it is an error that names file and line.</summary>
internal sealed class TemplateReader
{
    private const string NodeElement = "node";

    private readonly List<XElement> nodes; // in the order of the template, which gives them their numbers
    /// <summary>
    /// One entry for each asset name read, also for those inside lists and records;
    /// Template.LoadAssets runs them ahead of the first copy.
    /// </summary>
    private readonly List<Action> assets = [];

    private TemplateReader(XElement root) => nodes = [.. root.DescendantsAndSelf(NodeElement)];

    /// <param name="assets">Gets what looks up each asset that the template names.</param>
    public static NodePlan Read(string file, string xml, out List<Action> assets)
    {
        var root = TemplateXml.Parse(file, xml);
        // Has to come before the reader is made: its constructor lists the nodes, and nodes put in
        // later would have no number.
        TemplateXml.PutInUsedTemplates(ref root);
        if (root.Name != NodeElement)
            throw Error(root, "a template begins with <node>");
        var reader = new TemplateReader(root);
        // Still empty here. The caller gets the same list that ReadNode fills on the next line.
        assets = reader.assets;
        return reader.ReadNode(root);
    }

    public static FormatException Error(XObject at, string message) => new($"{Place(at)}: {message}");

    private static string Place(XObject at)
    {
        // An attribute that a "use" element added to its part has no line of its own, so the line
        // of its element is told.
        var line = at is IXmlLineInfo info && info.HasLineInfo() ? info : (IXmlLineInfo?)at.Parent;
        return $"{at.BaseUri}({line?.LineNumber})";
    }

    private NodePlan ReadNode(XElement element)
    {
        // Document order puts a node's descendants right behind it, so Number up to but without
        // End covers just its subtree. If the root holds A and B, and A holds C, then A is 1, C is
        // 2 and B is 3: A has Number 1 and End 3.
        var number = nodes.IndexOf(element);
        return new NodePlan(
            Name: (string?)element.Attribute("name") ?? "",
            Number: number,
            End: number + element.DescendantsAndSelf(NodeElement).Count(),
            Fields: ReadAttributes(typeof(Node), element, element),
            Behaviours: [.. element.Elements().Where(child => child.Name != NodeElement).Select(child => ReadBehaviour(child, element))],
            Children: [.. element.Elements(NodeElement).Select(ReadNode)]);
    }

    private BehaviourPlan ReadBehaviour(XElement element, XElement node)
    {
        var type = BehaviourTypes.Find(element.Name.LocalName) ?? throw Error(element, $"there is no behaviour {element.Name}");
        return new BehaviourPlan(type, ReadFields(type, element, node));
    }

    /// <summary>Attributes, and elements for what holds fields of its own: one for a record, several for a list of records.</summary>
    private FieldPlan[] ReadFields(Type type, XElement element, XElement node)
    {
        // Elements of one name fill one field together, even when others stand between them.
        // Attributes are set before them.
        var records = element.Elements().GroupBy(child => child.Name.LocalName).Select(group =>
        {
            var member = FindMember(type, group.Key, group.First());
            return new FieldPlan(member, ReadRecords(member.Type, [.. group], node), Place(group.First()));
        });
        return [.. ReadAttributes(type, element, node), .. records];
    }

    private FieldPlan[] ReadAttributes(Type type, XElement element, XElement node) =>
    [
        .. element.Attributes().Select(attribute =>
        {
            var member = FindMember(type, attribute.Name.LocalName, attribute);
            return new FieldPlan(member, ReadValue(member.Type, attribute.Value, attribute, node), Place(attribute));
        })
    ];

    private static Member FindMember(Type type, string name, XObject at) =>
        Member.Find(type, name) ?? throw Error(at, $"{type.Name} has no field {name}");

    private Func<TemplateCopy, object?> ReadRecords(Type type, XElement[] elements, XElement node)
    {
        var item = ItemOf(type) ?? type;
        var records = elements.Select(element =>
        {
            var fields = ReadFields(item, element, node);
            // Runs for each copy, so that no two copies share a record. Its fields may hold
            // references, which need the copy too.
            return new Func<TemplateCopy, object?>(copy =>
            {
                var record = Activator.CreateInstance(item)!;
                copy.Set(record, fields);
                return record;
            });
        }).ToArray();
        if (item != type)
            return copy => MakeList(type, item, records, copy);
        return records is [var only] ? only : throw Error(elements[1], $"{elements[1].Name} holds only one {item.Name}");
    }

    private Func<TemplateCopy, object?> ReadValue(Type type, string text, XObject at, XElement node)
    {
        // Lists go first, since their items come back through this method: "a, b,,c" gives three
        // items, as empty ones are dropped.
        if (ItemOf(type) is { } item)
        {
            var values = text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
                .Select(part => ReadValue(item, part, at, node)).ToArray();
            return copy => MakeList(type, item, values, copy);
        }
        if (type == typeof(Node) || type.IsAssignableTo(typeof(Behaviour)) || type.IsInterface)
            return ReadReference(type, text, at, node);
        // A string counts as an asset type as well, but in an attribute it is the text itself and
        // not the name of a file.
        if (AssetTypes.IsKnown(type) && type != typeof(string))
            return ReadAsset(type, text, at);
        try
        {
            // Parsed while reading, so a bad value stops the template here with its place; the
            // copies then share the one result.
            var value = TextValue.Parse(type, text);
            return _ => value;
        }
        catch (Exception)
        {
            throw Error(at, $"\"{text}\" is no {type.Name}");
        }
    }

    /// <summary>"#name" or "#parent/name": the nearest one, first below this node, then below each node above it.</summary>
    private Func<TemplateCopy, object?> ReadReference(Type type, string text, XObject at, XElement node)
    {
        if (!text.StartsWith('#'))
            throw Error(at, $"\"{text}\" is no reference to a {type.Name}: it begins with #");
        XElement[] found = [];
        // Stops at the first level with a match. With a "label" in each of two rows, a node in the
        // second row gets its own, while a node beside the rows finds both and fails below.
        for (var around = node; around is not null && found.Length == 0; around = around.Parent)
            found = [.. around.DescendantsAndSelf(NodeElement).Where(other => IsCalled(other, text[1..]))];
        if (found is not [var target])
            throw Error(at, $"{found.Length} nodes are called {text}");
        // The number is kept, not the element: each copy looks it up among its own nodes, or in
        // the copy around it.
        var number = nodes.IndexOf(target);
        if (type == typeof(Node))
            return copy => copy.Find(number);
        // Checked on the plan's element, so that a missing behaviour is an error at reading and
        // not a null in a copy.
        if (!target.Elements().Any(child => BehaviourTypes.Find(child.Name.LocalName)?.IsAssignableTo(type) == true))
            throw Error(at, $"{text} has no {type.Name}");
        return copy => copy.Find(number)?.Behaviours.FirstOrDefault(type.IsInstanceOfType);
    }

    private static bool IsCalled(XElement node, string path)
    {
        // Compares from the end: for "a/b/c" the node must be c, its direct parent b and that
        // one's parent a.
        var slash = path.LastIndexOf('/');
        return (string?)node.Attribute("name") == path[(slash + 1)..]
            && (slash < 0 || node.Parent is not null && IsCalled(node.Parent, path[..slash]));
    }

    /// <summary>Looked up with the first copy, since its bundle may be opened later than this one, and again after bundles have changed.</summary>
    private Func<TemplateCopy, object?> ReadAsset(Type type, string name, XObject at)
    {
        if (name == "")
            return _ => null;
        var place = Place(at);
        object? asset = null;
        // Lower than any version, so the first call does look it up.
        var foundIn = -1;
        assets.Add(Find);
        return _ =>
        {
            Find();
            return asset;
        };

        void Find()
        {
            // A missing asset is remembered like a found one: its error comes once for each
            // version, not with every copy.
            if (foundIn == Assets.Version)
                return;
            asset = Assets.Find(type, name);
            foundIn = Assets.Version;
            if (asset is null)
                Log.Error($"{place}: no {type.Name} is called {name}");
        }
    }

    /// <summary>
    /// A byte array is the content of a file, an asset, and so no list.
    /// </summary>
    private static Type? ItemOf(Type list) =>
        list.IsArray && list != typeof(byte[]) ? list.GetElementType()
        : list.IsGenericType && list.GetGenericTypeDefinition() == typeof(List<>) ? list.GenericTypeArguments[0]
        : null;

    /// <summary>
    /// Makes a new list for each copy. The array has the exact item type, which the constructor of
    /// List needs to take it as its content.
    /// </summary>
    private static IList MakeList(Type type, Type item, Func<TemplateCopy, object?>[] values, TemplateCopy copy)
    {
        var array = Array.CreateInstance(item, values.Length);
        for (var i = 0; i < values.Length; i++)
            array.SetValue(values[i](copy), i);
        return type.IsArray ? array : (IList)Activator.CreateInstance(type, array)!;
    }
}
