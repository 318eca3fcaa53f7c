namespace Bindings;

/// <summary>Binds a class with all its public members, or an enumeration, under its own name.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class BindAttribute(Type type) : Attribute
{
    public Type Type { get; } = type;

    /// <summary>The name of an enumeration for scripts, if it isn't its own.</summary>
    public string? Name { get; init; }

    /// <summary>The names of the only members to generate, with blanks between them; hand-written ones come on top.</summary>
    public string? Only { get; init; }

    /// <summary>Replaces the name of the wrapper class, which is the bound one's with "Wrap".</summary>
    public string? Wrapper { get; init; }
}
