using System.Reflection;

namespace LanternTiles.Engine;

/// <summary>A field or property that a template can set.</summary>
internal sealed record Member(Type Type, Action<object, object?> Set)
{
    /// <summary>Attributes begin with a small letter, properties with a capital. A private field counts when nothing public has its name.</summary>
    public static Member? Find(Type type, string name)
    {
        var property = type.GetProperty(name) ?? type.GetProperty(char.ToUpperInvariant(name[0]) + name[1..]);
        if (property?.GetSetMethod() is not null)
            return new Member(property.PropertyType, property.SetValue);
        return FindField(type, name) is { } field ? new Member(field.FieldType, field.SetValue) : null;
    }

    private static FieldInfo? FindField(Type? type, string name) =>
        type is null || type == typeof(Behaviour) || type == typeof(Node) ? null
        : type.GetField(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            ?? FindField(type.BaseType, name);
}
