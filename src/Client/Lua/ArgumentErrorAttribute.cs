namespace Client.Lua;

/// <summary>The error for a wrong argument of a <see cref="ScriptFunctionAttribute"/>, where scripts know another text than the usual one.</summary>
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class ArgumentErrorAttribute(string text) : Attribute
{
    /// <summary>Begins the error for an object that isn't there; function, argument and traceback follow.</summary>
    public const string Traceback = "Lua traceback:";

    public string Text { get; } = text;
}
