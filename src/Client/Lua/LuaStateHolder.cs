namespace Client.Lua;

/// <summary>Where everything finds the game's Lua state.</summary>
public static class LuaStateHolder
{
    /// <summary>None until the entry component has created it.</summary>
    public static LuaState? state { get; set; }
}
