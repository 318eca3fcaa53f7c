/*
 * Gives a test a fresh folder under the system's temporary path and deletes it with its contents
 * on Dispose.
 */
namespace HLVEngine.Tests;

/// <summary>A folder of its own for one test, gone afterwards.</summary>
public sealed class TempFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("hlv").FullName;

    public string Write(string name, string text)
    {
        string file = System.IO.Path.Join(Path, name);
        // Lets name contain subfolders, which WriteAllText wouldn't create.
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
        return file;
    }

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
