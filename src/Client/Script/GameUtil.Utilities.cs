using System.Buffers.Binary;
using System.Security.Cryptography;
using Client.Core;
using Client.Lua;
using Client.Worlds.Ground;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <summary>Text forms, numbers and identifiers that Lua lacks, and figures of the program's memory.</summary>
public static partial class GameUtil
{
    /// <summary>A text as UTF-16, the low byte first.</summary>
    public static int Utf8ToUnicode(nint L) => Give(L, GroundProbe.Utf8ToUnicode(LuaArgument.Text(L, 1)));

    public static int UnicodeToUtf8(nint L) => Give(L, GroundProbe.UnicodeToUtf8(BytesAt(L, 1)));

    public static int NewGUID(nint L) => Give(L, Guid.NewGuid().ToString());

    /// <summary>A number of at least 0 that differs from start to start and from device to device.</summary>
    public static int GenRandomSeed(nint L)
        => Give(L, BinaryPrimitives.ReadInt32LittleEndian(RandomNumberGenerator.GetBytes(sizeof(int))) & int.MaxValue);

    /// <summary>The MD5 digest of bytes in capitals; nil for anything but a text.</summary>
    public static int md5(nint L) => Give(L, LuaNativeApi.lua_isstring(L, 1) ? Convert.ToHexString(MD5.HashData(BytesAt(L, 1))) : null);

    public static int Base64Encode(nint L) => Give(L, Convert.ToBase64String(BytesAt(L, 1)));

    public static int Base64Decode(nint L) => Give(L, Convert.FromBase64String(LuaArgument.Text(L, 1)));

    /// <summary>The 8 bytes that stand for a 64-bit number; 0 for a text that is none.</summary>
    public static int Int64FromString(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 1), "Uint64FromString: #1 param must be string");
        return Give(L, ByteFlagsUtil.Int64FromString(LuaArgument.Text(L, 1)));
    }

    /// <summary>A whole number between two others, which may come too, though more rarely.</summary>
    public static int GetRandomInt(nint L)
    {
        float last = (float)LuaNativeApi.lua_tonumber(L, 2);
        float number = GameRandom.Range((float)LuaNativeApi.lua_tonumber(L, 1), last);
        return Give(L, Math.Truncate(last - number <= 0.5f ? last : number));
    }

    /// <summary>Collects what the program no longer uses; slow.</summary>
    public static int GC(nint L)
    {
        System.GC.Collect();
        return 0;
    }

    /// <summary>Bytes of the program's objects.</summary>
    public static int GetVelaTotalMemory(nint L) => Give(L, System.GC.GetTotalMemory(forceFullCollection: false));

    /// <summary>Bytes of everything that the program keeps in memory.</summary>
    public static int GetUsedHeap(nint L) => Give(L, Environment.WorkingSet);

    /// <summary>Scripts mark with it what a profiler should measure; there is none.</summary>
    public static int BeginSamp(nint L) => 0;

    /// <inheritdoc cref="BeginSamp"/>
    public static int EndSamp(nint L) => 0;

    public static int IsRunningInEditor(nint L) => Give(L, false);

    /// <summary>The place of a scene object in the world as three numbers.</summary>
    public static int RawGetPosition(nint L)
    {
        Vector3 position = LuaArgument.Bound<GameObject>(L, 1).Transform.Position;
        return Give(L, position.X, position.Y, position.Z);
    }

    private static byte[] BytesAt(nint L, int index)
        => LuaNativeApi.ToBytes(L, index) ?? throw new LuaException($"argument {index} must be a string");
}
