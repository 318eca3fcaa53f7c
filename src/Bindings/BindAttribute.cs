namespace Bindings;

/// <summary>Binds a class with all its public members, or an enumeration, under its own name.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class BindAttribute(Type type) : Attribute
{
    public Type Type { get; } = type;

    /// <summary>Replaces the parent, which is the nearest bound ancestor. One that isn't bound hides all inherited members.</summary>
    public string? Parent { get; init; }

    /// <summary>The names of the only members to generate, with blanks between them; hand-written ones come on top.</summary>
    public string? Only { get; init; }

    /// <summary>Replaces the name of the wrapper class, which is the bound one's with "Wrap".</summary>
    public string? Wrapper { get; init; }
}
