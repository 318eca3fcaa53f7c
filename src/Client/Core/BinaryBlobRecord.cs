namespace Client.Core;

/// <summary>A block of bytes behind its length, 16 bits, the lowest byte first.</summary>
public sealed class BinaryBlobRecord
{
    /// <summary>None for an empty block; cut short when the stream ends before it.</summary>
    public byte[]? data;

    /// <summary>Whether the stream held as many bytes as it announced.</summary>
    public bool IsComplete { get; private set; }

    public void Read(BinaryReader reader)
    {
        int length = reader.ReadUInt16();
        data = length == 0 ? null : reader.ReadBytes(length);
        IsComplete = length == (data?.Length ?? 0);
    }
}
