namespace Bindings;

/// <summary>Binds a class that isn't ours, so that it can't be marked <see cref="ForScriptsAttribute"/>.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class BindAttribute(Type type) : Attribute
{
    public Type Type { get; } = type;

    /// <summary>The names of the only members to generate, with blanks between them; hand-written ones come on top.</summary>
    public string? Only { get; init; }
}
