using System.Xml;
using System.Xml.Linq;

namespace LanternTiles.Engine;

/// <summary>The text of a template, for others that use it as a part.</summary>
internal sealed record TemplateText(string File, string Xml);

internal static class TemplateXml
{
    private const int MostUses = 1000;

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
        for (var i = 0; root.DescendantsAndSelf("use").FirstOrDefault() is { } use; i++)
        {
            if (i == MostUses)
                throw TemplateReader.Error(use, "these templates use each other without end");
            var part = Fill(use);
            if (use == root)
                root = part;
            else
                use.ReplaceWith(part);
        }
    }

    private static XElement Fill(XElement use)
    {
        var name = (string?)use.Attribute("template") ?? throw TemplateReader.Error(use, "use names no template");
        if (Assets.Find(typeof(TemplateText), name) is not TemplateText text)
            throw TemplateReader.Error(use, $"there is no template {name}");
        var part = Parse(text.File, text.Xml);
        foreach (var attribute in use.Attributes().Where(attribute => attribute.Name != "template"))
            Change(part, attribute);
        foreach (var element in use.Elements().ToArray())
        {
            element.Remove(); // a moved element keeps its line, a copied one would not
            part.Add(element);
        }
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
