/*
 * Covers the object cache, the unwrapping of native pointers and the pinned buffer. The pointers
 * given to wrappers are plain numbers that are only compared, so no native memory is needed.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Client.Core.Interop;

namespace Client.Tests.Core.Interop;

public sealed class InteropTests
{
    [Fact]
    public void CacheKeepsOneObjectPerClassAndPointerWithoutKeepingItAlive()
    {
        Wrapper first = NativeObjectCache.GetOrCreate(5, pointer => new Wrapper(pointer))!;
        Assert.Same(first, NativeObjectCache.GetOrCreate(5, pointer => new Wrapper(pointer)));
        // The class is part of the key: a Wrapper is stored under 5, yet a string is not found
        // there.
        Assert.Null(NativeObjectCache.Get<string>(5));
        Assert.Null(NativeObjectCache.GetOrCreate<string>(6, null));
        // Without a factory the boxed pointer itself is the result if the asked type can hold it;
        // a string cannot, so the line above gives null.
        Assert.Equal((nint)6, NativeObjectCache.GetOrCreate<object>(6, null));
        NativeObjectCache.DisposeAll();
        Assert.True(first.IsDisposed);
        NativeObjectCache.Remove<Wrapper>(5);
        Assert.Null(NativeObjectCache.Get<Wrapper>(5));

        AddForgotten();
        GC.Collect();
        Assert.Null(NativeObjectCache.Get<Wrapper>(7));

        // Kept out of line so that no reference to the wrapper lingers in the test's own frame,
        // which could keep it alive through the collection.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static void AddForgotten() => NativeObjectCache.Set(7, new Wrapper(7));
    }

    [Fact]
    public void UnwrapTakesOnlyWrappers()
    {
        Assert.Equal(0, NativeInterop.Unwrap(null));
        Assert.Equal(9, NativeInterop.Unwrap(new Wrapper(9)));
        Assert.Equal("Object must wrap native type", Assert.Throws<ArgumentException>(() => NativeInterop.Unwrap("text")).Message);
    }

    [Fact]
    public void PinnedBufferFreesItsHandleOnce()
    {
        byte[] data = [1, 2];
        PinnedBuffer buffer = new(GCHandle.Alloc(data, GCHandleType.Pinned));
        Assert.Equal(2, Marshal.ReadByte(buffer.Address, 1));
        buffer.Dispose();
        // Freeing a GCHandle twice throws, so the second call must notice that the first has done
        // it.
        buffer.Dispose();
        Assert.False(PinnedBuffer.GetHandle(buffer).IsAllocated);
    }

    private sealed class Wrapper(nint pointer) : INativeWrapper, IDisposable
    {
        public bool IsDisposed { get; private set; }

        public nint GetNativePointer() => pointer;

        public void Dispose() => IsDisposed = true;
    }
}
