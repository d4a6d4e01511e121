using System.Reflection;

namespace LanternTiles.Engine;

/// <summary>A field or property that a template can set.</summary>
internal sealed class Member
{
    private readonly FieldInfo? field;
    private readonly PropertyInfo? property;

    private Member(FieldInfo field) => (this.field, Type) = (field, field.FieldType);
    private Member(PropertyInfo property) => (this.property, Type) = (property, property.PropertyType);

    public Type Type { get; }

    public void Set(object target, object? value)
    {
        if (field is not null)
            field.SetValue(target, value);
        else
            property!.SetValue(target, value);
    }

    /// <summary>A field, also a private one, or a public property. Attributes begin with a small letter, properties with a capital.</summary>
    public static Member? Find(Type type, string name)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (var at = type; at is not null && at != typeof(Behaviour) && at != typeof(Node); at = at.BaseType)
        {
            if (at.GetField(name, own) is { } field)
                return new Member(field);
        }
        var property = type.GetProperty(name) ?? type.GetProperty(char.ToUpperInvariant(name[0]) + name[1..]);
        return property?.GetSetMethod() is null ? null : new Member(property);
    }
}
