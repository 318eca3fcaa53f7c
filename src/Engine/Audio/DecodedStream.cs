namespace Engine.Audio;

/// <summary>A file in memory that may be read only so often.</summary>
/// <remarks>Decoders look for the next part of a damaged file for ever.</remarks>
internal sealed class DecodedStream(byte[] file) : MemoryStream(file, writable: false)
{
    /// <summary>Decoders go through a file a few times, and look for its end in small steps.</summary>
    private long _left = 100_000 + 16L * file.Length;

    public override int Read(byte[] buffer, int offset, int count) => Count(base.Read(buffer, offset, count));

    public override int ReadByte()
    {
        Count(1);
        return base.ReadByte();
    }

    private int Count(int bytes)
    {
        _left -= bytes + 1;
        return _left >= 0 ? bytes : throw new InvalidDataException("it leads round in circles");
    }
}
