namespace Client.Diagnostics;

/// <summary>A sample for script writers: how they reach the static texts of a class.</summary>
[ForScripts]
public sealed class MyComponent : ScriptComponent
{
    private static readonly PerWorld<string?> ComponentName = new(), ComponentId = new();

    /// <summary>None until there is a first component.</summary>
    public static string? componentName { get => ComponentName.Value; set => ComponentName.Value = value; }

    /// <summary>None until there is a first component.</summary>
    public static string? componentID { get => ComponentId.Value; set => ComponentId.Value = value; }

    public static string getLuaName() => "wLua";

    public static string getLuaID() => "wLuaID";

    public override void OnCreate() => (componentName, componentID) = ("testComponent", "testID");
}
