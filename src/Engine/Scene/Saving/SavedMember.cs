using System.Reflection;

namespace Engine.Scene.Saving;

/// <summary>A field or property that files fill and clones copy.</summary>
internal sealed class SavedMember(MemberInfo member)
{
    public string Name => member.Name;

    /// <summary>Its place among the members of its class, in which clones and files set them.</summary>
    public int Order { get; set; }

    public MemberInfo Info => member;

    public Type Type { get; } = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    public object? Get(object owner)
        => member is FieldInfo field ? field.GetValue(owner) : ((PropertyInfo)member).GetValue(owner);

    public void Set(object owner, object? value)
    {
        if (member is FieldInfo field)
            field.SetValue(owner, value);
        else
            ((PropertyInfo)member).SetValue(owner, value);
    }
}
