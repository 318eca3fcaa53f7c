namespace Bindings;

/// <summary>Binds whatever is marked <see cref="ForScriptsAttribute"/> in the assembly of a type.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class BindAssemblyOfAttribute(Type type) : Attribute
{
    public Type Type { get; } = type;
}
