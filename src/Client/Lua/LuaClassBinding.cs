namespace Client.Lua;

/// <summary>The two steps that bind a class, offered by its wrapper.</summary>
/// <param name="Register">Builds the member table.</param>
/// <param name="DeclareClass">Names the class and its parent to the registrar.</param>
public readonly record struct LuaClassBinding(Action<nint> Register, Action<nint> DeclareClass);
