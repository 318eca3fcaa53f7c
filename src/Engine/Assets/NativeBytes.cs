using System.Buffers;
using System.Runtime.InteropServices;

namespace Engine.Assets;

/// <summary>Bytes outside of managed memory, for a short use.</summary>
/// <remarks>Loading many assets neither makes the garbage collector halt the game nor leaves arrays behind that only loading needs.</remarks>
internal sealed unsafe class NativeBytes(int length) : MemoryManager<byte>
{
    private byte* _start = (byte*)NativeMemory.Alloc((nuint)length);

#pragma warning disable CA2015 // whoever reads the bytes holds this until he has read them
    ~NativeBytes() => Dispose(disposing: false);
#pragma warning restore CA2015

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
