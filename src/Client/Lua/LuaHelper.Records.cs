using System.Runtime.InteropServices;

namespace Client.Lua;

/// <summary>Vectors and rectangles, which scripts see as tables of their own making.</summary>
/// <remarks>
/// The scripts offer a constructor for each kind. If it fails, its message stands in place of the record. A missing field
/// reads as 0.
/// </remarks>
public static unsafe partial class LuaHelper
{
    // The native host knows the names of the constructors and of the fields by these numbers.
    private const int Vector2Constructor = 0;
    private const int Vector3Constructor = 1;
    private const int Vector4Constructor = 2;
    private const int RectConstructor = 3;
    private const int VectorFields = 4;
    private const int RectFields = 8;

    public static void PushVector2(nint L, float x, float y) => PushVector2(L, new(x, y));

    public static void PushVector3(nint L, float x, float y, float z) => PushVector3(L, new(x, y, z));

    public static void PushVector4(nint L, float x, float y, float z, float w) => PushVector4(L, new(x, y, z, w));

    public static void PushVector2(nint L, Vector2 value) => host_pushrecord(L, Vector2Constructor, &value, 2);

    public static void PushVector3(nint L, Vector3 value) => host_pushrecord(L, Vector3Constructor, &value, 3);

    public static void PushVector4(nint L, Vector4 value) => host_pushrecord(L, Vector4Constructor, &value, 4);

    public static void PushRect(nint L, Rect value) => host_pushrecord(L, RectConstructor, &value, 4);

    public static Vector2 ToVector2(nint L, int index)
    {
        Vector2 value;
        Check(L, host_torecord(L, index, VectorFields, &value, 2));
        return value;
    }

    public static Vector3 ToVector3(nint L, int index)
    {
        Vector3 value;
        Check(L, host_torecord(L, index, VectorFields, &value, 3));
        return value;
    }

    public static Vector4 ToVector4(nint L, int index)
    {
        Vector4 value;
        Check(L, host_torecord(L, index, VectorFields, &value, 4));
        return value;
    }

    public static Rect ToRect(nint L, int index)
    {
        Rect value;
        Check(L, host_torecord(L, index, RectFields, &value, 4));
        return value;
    }

    /// <summary>Lua's own message for a value without fields names no place, so it gets a traceback like any other.</summary>
    private static void Check(nint L, int status)
    {
        if (status == 0)
            return;
        string? message = LuaNativeApi.ToString(L, -1);
        LuaNativeApi.Pop(L, 1);
        throw new LuaException(message ?? "a field can't be read");
    }

    [LibraryImport(LuaNativeApi.Library)]
    private static partial void host_pushrecord(nint L, int constructor, void* values, int count);

    [LibraryImport(LuaNativeApi.Library)]
    private static partial int host_torecord(nint L, int index, int field, void* values, int count);
}
