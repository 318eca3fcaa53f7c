using System.Reflection;

namespace Engine.Scene.Saving;

/// <summary>A field or property that files fill and clones copy.</summary>
internal sealed class SavedMember
{
    public SavedMember(MemberInfo member)
    {
        Info = member;
        Type = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
        IsPlain = SavedValues.IsPlain(Type);
    }

    public string Name => Info.Name;

    /// <summary>Its place among the members of its class, in which clones and files set them.</summary>
    public int Order { get; set; }

    public MemberInfo Info { get; }

    public Type Type { get; }

    /// <summary>Whether the code around the member expects that it may hold null.</summary>
    public bool IsNullable
    {
        get
        {
            NullabilityInfoContext context = new();
            return (Info is FieldInfo plain ? context.Create(plain) : context.Create((PropertyInfo)Info)).WriteState != NullabilityState.NotNull;
        }
    }

    /// <summary>Whether assigning the value is all there is to copying it.</summary>
    public bool IsPlain { get; }

    public object? Get(object owner)
        => Info is FieldInfo field ? field.GetValue(owner) : ((PropertyInfo)Info).GetValue(owner);

    public void Set(object owner, object? value)
    {
        if (Info is FieldInfo field)
            field.SetValue(owner, value);
        else
            ((PropertyInfo)Info).SetValue(owner, value);
    }
}
