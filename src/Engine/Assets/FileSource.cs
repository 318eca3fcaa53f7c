using Microsoft.Win32.SafeHandles;

namespace Engine.Assets;

internal sealed class FileSource(string path) : IPackSource
{
    private readonly SafeFileHandle _file = File.OpenHandle(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);

    public long Length => RandomAccess.GetLength(_file);

    public ReadOnlyMemory<byte> Read(long start, int length)
    {
        byte[] bytes = GC.AllocateUninitializedArray<byte>(length);
        int count = 0;
        while (count < length)
        {
            int read = RandomAccess.Read(_file, bytes.AsSpan(count), start + count);
            if (read == 0)
                throw new EndOfStreamException("the file has become shorter");
            count += read;
        }
        return bytes;
    }

    public void Dispose() => _file.Dispose();
}
