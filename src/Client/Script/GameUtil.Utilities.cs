using System.Security.Cryptography;
using Client.Core;
using Client.Lua;
using Client.Worlds.Ground;
using Engine.Device;

namespace Client.Script;

/// <summary>Text forms, numbers and identifiers that Lua lacks, and figures of the program's memory.</summary>
public static partial class GameUtil
{
    /// <summary>A text as UTF-16, the low byte first.</summary>
    [ScriptFunction]
    public static byte[] Utf8ToUnicode(string text) => GroundProbe.Utf8ToUnicode(text);

    [ScriptFunction]
    public static string UnicodeToUtf8(byte[] text) => GroundProbe.UnicodeToUtf8(text);

    [ScriptFunction]
    public static string NewGUID() => Guid.NewGuid().ToString();

    /// <summary>A number of at least 0 that differs from start to start and from device to device.</summary>
    [ScriptFunction]
    public static int GenRandomSeed() => RandomNumberGenerator.GetInt32(int.MaxValue);

    /// <summary>The MD5 digest of bytes in capitals; nil for anything but a text.</summary>
    [ScriptFunction(IsLenient = true)]
    public static string? md5(byte[]? bytes) => bytes is null ? null : Convert.ToHexString(MD5.HashData(bytes));

    [ScriptFunction]
    public static string Base64Encode(byte[] bytes) => Convert.ToBase64String(bytes);

    [ScriptFunction]
    public static byte[] Base64Decode(string text) => Convert.FromBase64String(text);

    /// <summary>The 8 bytes that stand for a 64-bit number; 0 for a text that is none.</summary>
    [ScriptFunction]
    public static byte[] Int64FromString([ArgumentError("Uint64FromString: #1 param must be string")] string number)
        => ByteFlagsUtil.Int64FromString(number);

    /// <summary>A whole number between two others, which may come too, though more rarely.</summary>
    [ScriptFunction(IsLenient = true)]
    public static float GetRandomInt(float first, float last)
    {
        float number = GameRandom.Range(first, last);
        return MathF.Truncate(last - number <= 0.5f ? last : number);
    }

    /// <summary>Collects what the program no longer uses and gives the room back to the system; slow.</summary>
    [ScriptFunction]
    public static void GC()
    {
        System.GC.Collect(System.GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        NativeHeap.GiveBack();
    }

    /// <summary>Bytes of the program's objects.</summary>
    [ScriptFunction]
    public static double GetVelaTotalMemory() => System.GC.GetTotalMemory(forceFullCollection: false);

    /// <summary>Bytes of everything that the program keeps in memory.</summary>
    [ScriptFunction]
    public static double GetUsedHeap() => Environment.WorkingSet;
}
