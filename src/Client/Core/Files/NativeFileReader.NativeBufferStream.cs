namespace Client.Core.Files;

public static partial class NativeFileReader
{
    /// <summary>A read-only stream over one file's buffer, which it releases when it is disposed of.</summary>
    /// <remarks>It may be opened on one thread and disposed of on another, but belongs to one at a time.</remarks>
    public sealed unsafe class NativeBufferStream : UnmanagedMemoryStream
    {
        private nint _address;

        internal NativeBufferStream(nint address, int length) : base((byte*)address, length) => _address = address;

        ~NativeBufferStream() => Dispose(false);

        protected override void Dispose(bool disposing)
        {
            ReleaseFileBuffer(Interlocked.Exchange(ref _address, 0));
            base.Dispose(disposing);
        }
    }
}
