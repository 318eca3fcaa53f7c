using System.IO.Hashing;

namespace HLVEngine.Patcher;

/// <summary>The content of a file within a 7z file. It can be read once, before the next one's.</summary>
/// <param name="block">Stands at the file's start.</param>
/// <param name="length">Bytes.</param>
/// <param name="checksum">CRC-32; none when the archive doesn't tell.</param>
internal sealed class SevenZipContent(Stream block, long length, uint? checksum) : ForwardStream
{
    private readonly Crc32 _sum = new();
    private long _position;

    public override long Length => length;

    public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

    public override int Read(Span<byte> buffer)
    {
        buffer = buffer[..(int)Math.Min(buffer.Length, length - _position)];
        int count = block.Read(buffer);
        if (count == 0 && buffer.Length > 0)
            throw new InvalidDataException("the archive is cut off");
        _sum.Append(buffer[..count]);
        _position += count;
        return count;
    }

    /// <summary>Reads what nobody has wanted, and checks the whole.</summary>
    /// <exception cref="InvalidDataException">The content isn't what the archive says.</exception>
    public void Finish()
    {
        CopyTo(Null);
        if (checksum is not null && _sum.GetCurrentHashAsUInt32() != checksum)
            throw new InvalidDataException("the archive is damaged");
    }
}
