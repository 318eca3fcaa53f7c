namespace Client.Lua;

public static class LuaRefConst
{
    /// <summary>A registry reference that refers to nothing.</summary>
    public const int NoRef = -2;
}
