namespace Client.Lua;

/// <summary>Stack indices that stand for tables outside the stack.</summary>
public static class LuaPseudoIndex
{
    public const int Registry = -10000;
    public const int Environ = -10001;
    public const int Globals = -10002;
}
