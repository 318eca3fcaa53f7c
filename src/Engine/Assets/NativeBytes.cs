using System.Buffers;
using System.Runtime.InteropServices;

namespace Engine.Assets;

/// <summary>Bytes outside of managed memory, for a short use.</summary>
/// <remarks>Loading many assets neither makes the garbage collector halt the game nor leaves arrays behind that only loading needs.</remarks>
internal sealed unsafe class NativeBytes(int length) : MemoryManager<byte>
{
    private byte* _start = (byte*)NativeMemory.Alloc((nuint)length);

    ~NativeBytes() => Dispose(disposing: false);

    public override Span<byte> GetSpan() => new(_start, length);

    public override MemoryHandle Pin(int elementIndex = 0) => new(_start + elementIndex);

    public override void Unpin()
    {
        // It never moves.
    }

    protected override void Dispose(bool disposing)
    {
        NativeMemory.Free(_start);
        _start = null;
    }
}
