namespace Client.Core;

/// <summary>Bytes as scripts get them: whole files, downloads, recorded voices.</summary>
/// <param name="bytes">Handed over: nobody else changes them any more.</param>
[ForScripts]
public sealed class ByteArray(byte[] bytes) : IByteHolder
{
    public byte[] Bytes { get; } = bytes;

    int IByteHolder.Size() => Bytes.Length;
}
