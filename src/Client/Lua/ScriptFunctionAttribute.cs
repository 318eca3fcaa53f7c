namespace Client.Lua;

/// <summary>Offers a static method to scripts, as a function of the global table that is named after its class.</summary>
/// <remarks>
/// The build writes what lies between: it reads and checks the arguments, calls the method and pushes its result, several
/// results for a tuple. A wrong argument is an error such as "SetVolume: param 2 must be number". Parameters with a default may
/// be left out. The class must be partial; a method <c>int Name(nint L)</c> handles the Lua stack itself.
/// </remarks>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class ScriptFunctionAttribute : Attribute
{
    /// <summary>The name that errors about arguments begin with, if it isn't the method's.</summary>
    public string? ErrorName { get; init; }

    /// <summary>Takes numbers and booleans as Lua converts them instead of checking them: what isn't a number is 0, nil is false.</summary>
    public bool IsLenient { get; init; }
}
