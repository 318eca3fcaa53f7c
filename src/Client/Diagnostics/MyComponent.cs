namespace Client.Diagnostics;

/// <summary>A sample for script writers: how they reach the static texts of a class.</summary>
[ForScripts]
public sealed class MyComponent : ScriptComponent
{
    /// <summary>None until there is a first component.</summary>
    public static string? componentName { get => Running.Name; set => Running.Name = value; }

    /// <summary>None until there is a first component.</summary>
    public static string? componentID { get => Running.Id; set => Running.Id = value; }

    private static State Running => World.Current.System<State>();

    public static string getLuaName() => "wLua";

    public static string getLuaID() => "wLuaID";

    public override void OnCreate() => (componentName, componentID) = ("testComponent", "testID");

    private sealed class State : WorldSystem
    {
        public string? Name;
        public string? Id;
    }
}
