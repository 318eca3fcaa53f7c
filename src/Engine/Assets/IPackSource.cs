namespace Engine.Assets;

/// <summary>Where the bytes of an open pack lie. Any thread may read.</summary>
internal interface IPackSource : IDisposable
{
    long Length { get; }

    /// <summary>Fills an array, or a part of it, with what begins at a place.</summary>
    /// <exception cref="IOException">The bytes can't be read.</exception>
    void Read(long start, Span<byte> bytes);
}
