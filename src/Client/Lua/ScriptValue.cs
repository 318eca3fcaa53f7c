using System.Buffers.Binary;

namespace Client.Lua;

/// <summary>A value on its way to the scripts. Whatever they know turns into one by itself, without garbage.</summary>
public readonly struct ScriptValue
{
    private readonly Kind _kind;
    private readonly object? _object;
    private readonly ulong _bits;
    private readonly Vector4 _record;

    private ScriptValue(object? value) => (_kind, _object) = (Kind.Object, value);

    private ScriptValue(Kind kind, ulong bits) => (_kind, _bits) = (kind, bits);

    private ScriptValue(Kind kind, Vector4 record) => (_kind, _record) = (kind, record);

    private enum Kind
    {
        /// <summary>Also nil.</summary>
        Object,
        Flag,
        Number,
        Long,
        Kept,
        At,
        Vector2,
        Vector3,
        Vector4,
        Rect,
    }

    public static ScriptValue Nil => default;

    public static implicit operator ScriptValue(bool value) => new(Kind.Flag, value ? 1UL : 0UL);

    public static implicit operator ScriptValue(double value) => new(Kind.Number, BitConverter.DoubleToUInt64Bits(value));

    public static implicit operator ScriptValue(Vector2 value) => new(Kind.Vector2, new Vector4(value, 0f, 0f));

    public static implicit operator ScriptValue(Vector3 value) => new(Kind.Vector3, new Vector4(value, 0f));

    public static implicit operator ScriptValue(Vector4 value) => new(Kind.Vector4, value);

    public static implicit operator ScriptValue(Rect value) => new(Kind.Rect, new Vector4(value.X, value.Y, value.Width, value.Height));

    public static implicit operator ScriptValue(string? value) => new(value);

    /// <summary>Bytes travel as a text.</summary>
    public static implicit operator ScriptValue(byte[]? value) => new(value);

    public static implicit operator ScriptValue(EngineObject? value) => new(value);

    /// <summary>An object of any other class.</summary>
    public static ScriptValue Of(object? value) => new(value);

    /// <summary>A 64-bit number such as a role's id: a text of 8 bytes, since Lua's numbers can't hold them all.</summary>
    public static ScriptValue Long(ulong value) => new(Kind.Long, value);

    /// <summary>What the system keeps for the scripts; nil after its release.</summary>
    public static implicit operator ScriptValue(LuaReference? value) => new(Kind.Kept, (ulong)(value?.Ref ?? LuaRefConst.NoRef));

    /// <summary>What lies on the Lua stack, at an index counted from 1.</summary>
    public static ScriptValue At(int index) => new(Kind.At, (ulong)index);

    public static void Push(nint L, ReadOnlySpan<ScriptValue> values)
    {
        foreach (ref readonly ScriptValue value in values)
            value.Push(L);
    }

    public void Push(nint L)
    {
        switch (_kind)
        {
            case Kind.Flag:
                LuaNativeApi.lua_pushboolean(L, (int)_bits);
                break;
            case Kind.Number:
                LuaNativeApi.lua_pushnumber(L, BitConverter.UInt64BitsToDouble(_bits));
                break;
            case Kind.Long:
                Span<byte> bytes = stackalloc byte[sizeof(ulong)];
                BinaryPrimitives.WriteUInt64LittleEndian(bytes, _bits);
                LuaNativeApi.lua_pushlstring(L, bytes);
                break;
            case Kind.Kept:
                LuaNativeApi.GetRef(L, (int)_bits);
                break;
            case Kind.At:
                LuaNativeApi.lua_pushvalue(L, (int)_bits);
                break;
            case Kind.Vector2:
                LuaHelper.PushVector2(L, _record.X, _record.Y);
                break;
            case Kind.Vector3:
                LuaHelper.PushVector3(L, _record.X, _record.Y, _record.Z);
                break;
            case Kind.Vector4:
                LuaHelper.PushVector4(L, _record);
                break;
            case Kind.Rect:
                LuaHelper.PushRect(L, new(_record.X, _record.Y, _record.Z, _record.W));
                break;
            default:
                if (_object is byte[] text)
                    LuaNativeApi.lua_pushlstring(L, text);
                else
                    LuaHelper.PushValue(L, _object);
                break;
        }
    }
}
