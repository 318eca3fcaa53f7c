using System.Runtime.InteropServices;

namespace HLVEngine.Packages;

/// <summary>A file's content outside managed memory. Whoever receives it must release it once.</summary>
public readonly unsafe record struct NativeBuffer(nint Address, int Length)
{
    public Span<byte> Bytes => new((void*)Address, Length);

    internal static NativeBuffer Allocate(int length) => new((nint)NativeMemory.Alloc((nuint)length), length);

    internal void Release() => NativeMemory.Free((void*)Address);
}
