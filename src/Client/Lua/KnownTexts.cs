using System.Runtime.InteropServices;
using System.Text;

namespace Client.Lua;

/// <summary>Short texts that scripts pass again and again, such as names of layers and sounds: interned, so that reading them makes no garbage.</summary>
internal static class KnownTexts
{
    private const int Longest = 48; // bytes
    private const int Slots = 1024;

    /// <summary>By the hash of their bytes; a new text takes the place of the one before.</summary>
    private static readonly string?[] Texts = new string?[Slots];

    public static string Get(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length > Longest)
            return Encoding.UTF8.GetString(bytes);
        ref string? slot = ref Texts[Hash(bytes) % Slots];
        if (slot is { } known && Ascii.Equals(bytes, known)) // false for all that isn't ASCII
            return known;
        return slot = Encoding.UTF8.GetString(bytes);
    }

    private static uint Hash(ReadOnlySpan<byte> bytes)
    {
        ulong hash = (uint)bytes.Length;
        for (; bytes.Length >= sizeof(ulong); bytes = bytes[sizeof(ulong)..])
            hash = BitOperations.RotateLeft(hash, 23) * 0x9E3779B97F4A7C15 ^ MemoryMarshal.Read<ulong>(bytes);
        foreach (byte one in bytes)
            hash = hash * 31 + one;
        return (uint)(hash * 0x9E3779B97F4A7C15 >> 40);
    }
}
