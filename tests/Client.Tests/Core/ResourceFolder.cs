/*
 * Mounts a new temporary folder as package layer 2, so it must be created before the client reads
 * and disposed after.
 */
using Client.Core.Files;

namespace Client.Tests.Core;

/// <summary>A folder of loose files that the client reads its resources from.</summary>
public sealed class ResourceFolder : IDisposable
{
    private const int Layer = 2;

    private readonly string _path = Directory.CreateTempSubdirectory("resources").FullName;

    public ResourceFolder() => NativeFileReader.InitPackageLayer(Layer, _path, readsLooseFiles: true);

    public void Write(string file, string text) => Write(file, System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// Makes the directories the path needs and overwrites an existing file, so a test can change a
    /// resource between two reads.
    /// </summary>
    public void Write(string file, byte[] content)
    {
        string path = Path.Combine(_path, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, content);
    }

    public void Dispose() => Directory.Delete(_path, recursive: true);
}
