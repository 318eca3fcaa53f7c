using System.Runtime.InteropServices;

namespace Client.Lua;

/// <summary>Vectors and the like, which scripts see as tables of their own making.</summary>
/// <remarks>If the scripts' constructor fails, its message stands in place of the record. A missing field reads as 0.</remarks>
public static unsafe partial class LuaHelper
{
    public static void PushRecord<T>(nint L, T value) where T : unmanaged
        => host_pushrecord(L, ScriptRecord.Of<T>.Type.Index, &value, ScriptRecord.Of<T>.Type.Size);

    public static T ToRecord<T>(nint L, int index) where T : unmanaged
    {
        T value;
        if (host_torecord(L, index, ScriptRecord.Of<T>.Type.Index, &value, ScriptRecord.Of<T>.Type.Size) == 0)
            return value;
        string? message = LuaNativeApi.ToString(L, -1);
        LuaNativeApi.Pop(L, 1);
        throw new LuaException(message ?? "a field can't be read"); // Lua's own message names no place, so it gets a traceback like any other
    }

    /// <summary>Whether an argument is a table like those of a type, and not like those of another with more fields.</summary>
    public static bool IsRecord<T>(nint L, int index) where T : unmanaged
    {
        string[] own = NumericType.Of(typeof(T))!.Parts;
        foreach (string field in ScriptRecord.Fields)
        {
            if (field == own[^1] ? !LuaTable.HasField(L, index, field) : !own.Contains(field) && LuaTable.HasField(L, index, field))
                return false;
        }
        return true;
    }

    internal static void PushRecord(nint L, ScriptRecord type, Vector4 numbers) => host_pushrecord(L, type.Index, &numbers, type.Size);

    [LibraryImport(LuaNativeApi.Library)]
    private static partial void host_pushrecord(nint L, int constructor, void* values, int count);

    [LibraryImport(LuaNativeApi.Library)]
    private static partial int host_torecord(nint L, int index, int constructor, void* values, int count);
}
