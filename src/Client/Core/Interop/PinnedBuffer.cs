using System.Runtime.InteropServices;

namespace Client.Core.Interop;

/// <summary>Owns a pinned GC handle, so that native code can use the object's address until this is disposed of.</summary>
public sealed class PinnedBuffer(GCHandle handle) : IDisposable
{
    private GCHandle _handle = handle;

    ~PinnedBuffer() => Release();

    public nint Address => _handle.AddrOfPinnedObject();

    public static GCHandle GetHandle(PinnedBuffer buffer) => buffer._handle;

    public void Dispose()
    {
        Release();
        GC.SuppressFinalize(this);
    }

    private void Release()
    {
        if (_handle.IsAllocated)
            _handle.Free();
    }
}
