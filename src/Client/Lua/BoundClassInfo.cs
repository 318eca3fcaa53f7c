namespace Client.Lua;

/// <summary>What the registrar knows of a bound class.</summary>
/// <param name="Name">The Lua name.</param>
/// <param name="Parent">The Lua name of the parent; empty without one.</param>
/// <param name="TypeName">For finding the C# class.</param>
/// <param name="Members">The address of the members' names.</param>
internal sealed record BoundClassInfo(string Name, string Parent, string TypeName, nint Members)
{
    public Type Type => field ??= Type.GetType(TypeName, throwOnError: true)!;
}
