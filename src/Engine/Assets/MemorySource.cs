/*
 * Hands out views into the given array, not copies, so later changes show through.
 */
namespace Engine.Assets;

internal sealed class MemorySource(byte[] bytes) : IPackSource
{
    public long Length => bytes.LongLength;

    public ReadOnlyMemory<byte> Read(long start, int length) => bytes.AsMemory((int)start, length);

    public void Dispose() { }
}
