/*
 * Walks through a command's bytes from front to back. Each read goes through Take, which cuts its
 * bytes off what is left, so callers must ask for the fields in the order the command holds them.
 * A copy of the struct moves on by itself, so helpers that share a position need it by ref.
 */
using System.Buffers.Binary;

namespace Client.Script;

/// <summary>Reads the fields of a game-data command, the low byte first.</summary>
internal ref struct CommandReader(ReadOnlySpan<byte> command)
{
    private ReadOnlySpan<byte> _left = command;

    public byte Byte() => Take(1)[0];

    public sbyte SByte() => (sbyte)Take(1)[0];

    public ushort UInt16() => BinaryPrimitives.ReadUInt16LittleEndian(Take(sizeof(ushort)));

    public int Int32() => BinaryPrimitives.ReadInt32LittleEndian(Take(sizeof(int)));

    public uint UInt32() => BinaryPrimitives.ReadUInt32LittleEndian(Take(sizeof(uint)));

    public float Single() => BinaryPrimitives.ReadSingleLittleEndian(Take(sizeof(float)));

    public double Double() => BinaryPrimitives.ReadDoubleLittleEndian(Take(sizeof(double)));

    private ReadOnlySpan<byte> Take(int count)
    {
        // Checked before anything is cut off, so a failed read leaves the position unchanged.
        if (count > _left.Length)
            throw new EndOfStreamException("the command is cut off");
        ReadOnlySpan<byte> taken = _left[..count];
        _left = _left[count..];
        return taken;
    }
}
