namespace Engine.Assets;

/// <summary>A pack that lies in memory, which needn't be managed: the garbage collector then has nothing to move.</summary>
/// <param name="stream">Stands at the start of the pack, which fills the rest.</param>
internal sealed class StreamSource(Stream stream) : IPackSource
{
    private readonly long _start = stream.Position;

    public long Length { get; } = stream.Length - stream.Position;

    public void Read(long start, Span<byte> bytes)
    {
        lock (stream)
        {
            stream.Position = _start + start;
            stream.ReadExactly(bytes);
        }
    }

    public void Dispose()
    {
        lock (stream)
            stream.Dispose();
    }
}
