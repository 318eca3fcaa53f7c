namespace Client.Diagnostics;

/// <summary>A sample for script writers: how they reach the static texts of a class.</summary>
[ForScripts]
public sealed class MyComponent : ScriptComponent
{
    /// <summary>None until there is a first component.</summary>
    public static string? componentName;

    /// <summary>None until there is a first component.</summary>
    public static string? componentID;

    public static string getLuaName() => "wLua";

    public static string getLuaID() => "wLuaID";

    public override void OnCreate() => (componentName, componentID) = ("testComponent", "testID");
}
