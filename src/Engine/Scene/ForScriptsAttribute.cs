namespace Engine.Scene;

/// <summary>Gives scripts a class with its public members, or an enumeration, under its own name.</summary>
/// <remarks>
/// Members marked <see cref="NotForScriptsAttribute"/> stay out. An override that scripts may call though its ancestor keeps them off
/// bears this mark itself.
/// </remarks>
[AttributeUsage(AttributeTargets.All, Inherited = false)]
public sealed class ForScriptsAttribute : Attribute
{
    /// <summary>The name of an enumeration for scripts, if it isn't its own.</summary>
    public string? Name { get; init; }

    /// <summary>Whether scripts get only those members that bear this attribute themselves.</summary>
    public bool OnlyMarked { get; init; }

    /// <summary>Whether scripts find the members of this property's value on the object that has the property, too.</summary>
    /// <remarks>Where those members take or give values of the property's type, scripts pass and get the objects that have them.</remarks>
    public bool HandsOn { get; init; }

    /// <summary>A member of its ancestors that this class doesn't offer.</summary>
    public string? Without { get; init; }
}
