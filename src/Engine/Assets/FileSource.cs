/*
 * Reads stretches of a file at given offsets through one handle, held open until disposal.
 */
using Microsoft.Win32.SafeHandles;

namespace Engine.Assets;

internal sealed class FileSource(string path) : IPackSource
{
    private readonly SafeFileHandle _file = File.OpenHandle(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);

    public long Length => RandomAccess.GetLength(_file);

    public void Read(long start, Span<byte> bytes)
    {
        // One read may return fewer bytes than asked for, so the rest is fetched from where it
        // stopped.
        while (!bytes.IsEmpty)
        {
            int count = RandomAccess.Read(_file, bytes, start);
            if (count == 0)
                throw new EndOfStreamException("the file has become shorter");
            start += count;
            bytes = bytes[count..];
        }
    }

    public void Dispose() => _file.Dispose();
}
