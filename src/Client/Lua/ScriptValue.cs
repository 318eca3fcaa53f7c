using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Client.Lua;

/// <summary>A value on its way to the scripts. Whatever they know turns into one by itself, without garbage.</summary>
public readonly struct ScriptValue
{
    private readonly Kind _kind;
    private readonly object? _object;
    private readonly ulong _bits;
    private readonly Vector4 _numbers;

    private ScriptValue(object? value) => (_kind, _object) = (Kind.Object, value);

    private ScriptValue(Kind kind, ulong bits) => (_kind, _bits) = (kind, bits);

    private ScriptValue(ScriptRecord type, Vector4 numbers) => (_kind, _object, _numbers) = (Kind.Record, type, numbers);

    private enum Kind
    {
        /// <summary>Also nil.</summary>
        Object,
        Flag,
        Number,
        Long,
        Kept,
        At,
        Record,
    }

    public static implicit operator ScriptValue(bool value) => new(Kind.Flag, value ? 1UL : 0UL);

    public static implicit operator ScriptValue(double value) => new(Kind.Number, BitConverter.DoubleToUInt64Bits(value));

    public static implicit operator ScriptValue(Vector2 value) => Record(value);

    public static implicit operator ScriptValue(Vector3 value) => Record(value);

    public static implicit operator ScriptValue(Vector4 value) => Record(value);

    public static implicit operator ScriptValue(Rect value) => Record(value);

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

    /// <summary>Sets a field of the table on top of the stack.</summary>
    public static void SetField(nint L, string name, ScriptValue value)
    {
        value.Push(L);
        LuaNativeApi.lua_setfield(L, -2, name);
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
            case Kind.Record:
                LuaHelper.PushRecord(L, (ScriptRecord)_object!, _numbers);
                break;
            default:
                if (_object is byte[] text)
                    LuaNativeApi.lua_pushlstring(L, text);
                else
                    LuaHelper.PushValue(L, _object);
                break;
        }
    }

    private static ScriptValue Record<T>(T value) where T : unmanaged
    {
        Vector4 numbers = default;
        Unsafe.As<Vector4, T>(ref numbers) = value;
        return new(ScriptRecord.Of<T>.Type, numbers);
    }
}
