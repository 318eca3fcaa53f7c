namespace Client.Net.Session;

/// <summary>A player's tasks: three parts, each behind its length in 32 bits, and a number.</summary>
public sealed record TaskDataMessage(byte[][] Parts, int InitValue)
{
    /// <exception cref="EndOfStreamException">The record is cut off.</exception>
    public static TaskDataMessage Read(BinaryReader reader)
        => new([ReadPart(reader), ReadPart(reader), ReadPart(reader)], reader.ReadInt32());

    private static byte[] ReadPart(BinaryReader reader)
    {
        uint length = reader.ReadUInt32();
        return length <= reader.BaseStream.Length - reader.BaseStream.Position
            ? reader.ReadBytes((int)length)
            : throw new EndOfStreamException($"{length} bytes are announced, fewer are there");
    }
}
