using System.Text;

namespace Engine.Assets;

/// <summary>The mark that editors on Windows write before a text in UTF-8. Neither Lua nor readers of JSON take it.</summary>
public static class ByteOrderMark
{
    /// <summary>How many bytes to leave out at the start of a file.</summary>
    public static int LengthIn(ReadOnlySpan<byte> file) => file.StartsWith(Encoding.UTF8.Preamble) ? Encoding.UTF8.Preamble.Length : 0;
}
