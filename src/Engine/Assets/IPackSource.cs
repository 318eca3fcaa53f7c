namespace Engine.Assets;

/// <summary>Where the bytes of an open pack lie. Any thread may read.</summary>
internal interface IPackSource : IDisposable
{
    long Length { get; }

    /// <exception cref="IOException">The bytes can't be read.</exception>
    ReadOnlyMemory<byte> Read(long start, int length);
}
