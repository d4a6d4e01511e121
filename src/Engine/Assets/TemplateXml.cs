using System.Xml;
using System.Xml.Linq;

namespace LanternTiles.Engine;

/// <summary>The text of a template, for others that use it as a part.</summary>
internal sealed record TemplateText(string File, string Xml);

internal static class TemplateXml
{
    private const int MostUses = 1000;

    /// <summary>Where a template wants the nodes that a user adds; without one they come last on its root.</summary>
    private const string SlotElement = "slot";

    /// <summary>Every element knows its file and line, also after it was moved.</summary>
    public static XElement Parse(string file, string xml)
    {
        using var reader = XmlReader.Create(new StringReader(xml), null, file);
        try
        {
            return XElement.Load(reader, LoadOptions.SetLineInfo | LoadOptions.SetBaseUri);
        }
        catch (XmlException error)
        {
            throw new FormatException($"{file}({error.LineNumber}): {error.Message}");
        }
    }

    /// <summary>Replaces each "use" element by the template that it names.</summary>
    public static void PutInUsedTemplates(ref XElement root)
    {
        var uses = 0;
        PutIn(ref root, ref uses);
        root.Descendants(SlotElement).Remove(); // what is left are slots without a node for them
    }

    private static void PutIn(ref XElement root, ref int uses)
    {
        while (root.DescendantsAndSelf("use").FirstOrDefault() is { } use)
        {
            if (++uses > MostUses)
                throw TemplateReader.Error(use, "these templates use each other without end");
            var part = Fill(use, ref uses);
            if (use == root)
                root = part;
            else
                use.ReplaceWith(part);
        }
    }

    private static XElement Fill(XElement use, ref int uses)
    {
        var name = (string?)use.Attribute("template") ?? throw TemplateReader.Error(use, "use names no template");
        if (Assets.Find(typeof(TemplateText), name) is not TemplateText text)
            throw TemplateReader.Error(use, $"there is no template {name}");
        var part = Parse(text.File, text.Xml);
        PutIn(ref part, ref uses); // so that the changes reach the parts of parts
        foreach (var attribute in use.Attributes().Where(attribute => attribute.Name != "template"))
            Change(part, attribute);
        var slot = part.Descendants(SlotElement).FirstOrDefault();
        foreach (var element in use.Elements().ToArray())
        {
            element.Remove(); // a moved element keeps its line, a copied one would not
            if (slot is not null && element.Name.LocalName is "node" or "use" or SlotElement)
                slot.AddBeforeSelf(element);
            else
                part.Add(element);
        }
        slot?.Remove();
        return part;
    }

    /// <summary>"text" changes that field of the part's root, "label.text" that of the node called label, or of the behaviour there that sets it.</summary>
    private static void Change(XElement part, XAttribute change)
    {
        var name = change.Name.LocalName;
        var dot = name.LastIndexOf('.');
        var node = dot < 0 ? part : part.Descendants("node").FirstOrDefault(node => (string?)node.Attribute("name") == name[..dot]);
        if (node is null)
            throw TemplateReader.Error(change, $"{part.BaseUri} has no node {name[..dot]}");
        var field = name[(dot + 1)..];
        var holder = node.Elements().FirstOrDefault(element => element.Name.LocalName is not ("node" or "use") && element.Attribute(field) is not null) ?? node;
        holder.SetAttributeValue(field, change.Value);
    }
}
