namespace Client.Lua;

/// <summary>Vectors and rectangles, which scripts see as tables of their own making.</summary>
public static partial class LuaHelper
{
    public static void PushVector2(nint L, float x, float y) => PushRecord(L, "_Vector2Ctor_", x, y);

    public static void PushVector3(nint L, float x, float y, float z) => PushRecord(L, "_Vector3Ctor_", x, y, z);

    public static void PushVector4(nint L, float x, float y, float z, float w) => PushRecord(L, "_Vector4Ctor_", x, y, z, w);

    public static void PushRect(nint L, Rect rect) => PushRecord(L, "_RectCtor_", rect.X, rect.Y, rect.Width, rect.Height);

    public static void PushVector2(nint L, Vector2 value) => PushVector2(L, value.X, value.Y);

    public static void PushVector3(nint L, Vector3 value) => PushVector3(L, value.X, value.Y, value.Z);

    public static void PushVector4(nint L, Vector4 value) => PushVector4(L, value.X, value.Y, value.Z, value.W);

    public static Vector2 ToVector2(nint L, int index) => new(Field(L, index, "x"), Field(L, index, "y"));

    public static Vector3 ToVector3(nint L, int index) => new(Field(L, index, "x"), Field(L, index, "y"), Field(L, index, "z"));

    public static Vector4 ToVector4(nint L, int index)
        => new(Field(L, index, "x"), Field(L, index, "y"), Field(L, index, "z"), Field(L, index, "w"));

    public static Rect ToRect(nint L, int index)
        => new(Field(L, index, "x"), Field(L, index, "y"), Field(L, index, "width"), Field(L, index, "height"));

    /// <summary>Leaves exactly one value: the record, or the message when the scripts can't make one.</summary>
    private static void PushRecord(nint L, string constructor, params ReadOnlySpan<float> values)
    {
        LuaNativeApi.GetGlobal(L, constructor);
        foreach (float value in values)
            LuaNativeApi.lua_pushnumber(L, value);
        _ = LuaNativeApi.lua_pcall(L, values.Length, 1, 0);
    }

    private static float Field(nint L, int index, string name)
    {
        LuaNativeApi.lua_getfield(L, index, name);
        float value = LuaNativeApi.ToFloat(L, -1);
        LuaNativeApi.Pop(L, 1);
        return value;
    }
}
