namespace Engine.Rendering.Textures;

/// <summary>A file that never ends: after its bytes come JPEG's marks of a picture's end.</summary>
/// <remarks>The decoder asks for more of a cut file for ever, and leaves memory behind when it is stopped by an exception.</remarks>
internal sealed class EndMarkedStream(byte[] file) : MemoryStream(file, writable: false)
{
    private int _marks;

    /// <summary>Whether the decoder wanted more than the file holds.</summary>
    public bool HasRunOut => _marks > 0;

    public override int ReadByte()
    {
        int value = base.ReadByte();
        return value >= 0 ? value : _marks++ % 2 == 0 ? 0xFF : 0xD9;
    }

    public override int Read(byte[] buffer, int offset, int count)
    {
        int length = base.Read(buffer, offset, count);
        _marks += count - length;
        return length;
    }
}
