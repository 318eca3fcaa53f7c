using System.Runtime.CompilerServices;
using System.Text;
using Client.Lua;
using Client.Net.Buffers;

namespace Bindings.Wrappers;

/// <summary>Reads values with their low byte first from a buffer or a text. Numbers of 64 bits come as texts of 8 bytes.</summary>
internal static partial class BinaryReaderWrap
{
    /// <summary>Reads a buffer where it lies.</summary>
    public static int Create(nint L)
    {
        Octets octets = LuaArgument.Bound<Octets>(L, 1);
        return Push(L, new MemoryStream(octets.buffer(), 0, octets.Size(), writable: false));
    }

    public static int CreateFromLuaString(nint L)
        => Push(L, new MemoryStream(LuaNativeApi.ToBytes(L, 1) ?? throw new LuaException("CreateFromLuaString: a text is needed"), writable: false));

    /// <summary>Gives fewer bytes when fewer are left.</summary>
    public static int ReadBytes(nint L) => LuaResult.Give(L, Read(L));

    public static int ReadAllBytes(nint L)
    {
        if (LuaNativeApi.IsNil(L, 1))
            return 0;
        BinaryReader reader = Receiver(L);
        return LuaResult.Give(L, reader.ReadBytes((int)(reader.BaseStream.Length - reader.BaseStream.Position)));
    }

    /// <summary>Reads a number of bytes as UTF-16, the low byte first; an odd last one is dropped.</summary>
    public static int ReadUnicodeString(nint L)
    {
        byte[] bytes = Read(L);
        return LuaResult.Give(L, Encoding.Unicode.GetString(bytes, 0, bytes.Length & ~1));
    }

    public static int get_position(nint L) => LuaResult.Give(L, Receiver(L).BaseStream.Position);

    public static int get_length(nint L) => LuaResult.Give(L, Receiver(L).BaseStream.Length);

    /// <remarks>Counts may come from a server, and memory is taken for as many bytes as one asks for.</remarks>
    private static byte[] Read(nint L)
    {
        BinaryReader reader = Receiver(L);
        return reader.ReadBytes((int)Math.Min(LuaNativeApi.lua_tointeger(L, 2), reader.BaseStream.Length - reader.BaseStream.Position));
    }

    private static int Push(nint L, Stream stream) => LuaHelper.PushObject(L, new BinaryReader(stream), nameof(BinaryReader));

    private static BinaryReader Receiver(nint L, [CallerMemberName] string member = "") => LuaArgument.Bound<BinaryReader>(L, 1, member);
}
