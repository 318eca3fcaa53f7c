namespace Client.Settings;

/// <summary>How strictly the scripts check themselves. Only they know what each level adds.</summary>
public enum LuaChecking
{
    Off = 0,
    Some = 1,
    Full = 2,
}
