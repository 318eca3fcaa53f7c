namespace Client.Lua;

/// <summary>The type codes of Lua values.</summary>
public enum LuaTypes
{
    None = -1,
    Nil = 0,
    Boolean = 1,
    LightUserdata = 2,
    Number = 3,
    String = 4,
    Table = 5,
    Function = 6,
    Userdata = 7,
    Thread = 8,
}
