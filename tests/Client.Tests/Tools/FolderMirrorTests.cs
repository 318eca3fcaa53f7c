using Packer;

namespace Client.Tests.Tools;

public sealed class FolderMirrorTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("mirror").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void CopiesGoWithTheirSourcesWhileFilesOfToolsStay()
    {
        string source = Path.Join(_folder, "content"), target = Path.Join(_folder, "game");
        Write(source, 2001, "kept", "gone", "edited");
        Mirror();
        Write(target, 2002, "edited", "new"); // as tools do
        Directory.Delete(source, recursive: true);
        Write(source, 2000, "kept"); // an older one, put back with its date
        Mirror();
        Mirror();
        Assert.Equal(["edited", "kept", "new"], Directory.GetFiles(target).Select(Path.GetFileName).Order());
        Assert.Equal(2000, File.GetLastWriteTimeUtc(Path.Join(target, "kept")).Year);

        void Mirror() => FolderMirror.Update([source], target, keepsEdited: true);
    }

    [Fact]
    public void WantedFilesStayHoweverTheirPathsAreWritten()
    {
        Write(Path.Join(_folder, "maps"), 2001, "wanted", "gone");
        FolderMirror.DeleteOthers(_folder, [$"{_folder}/./maps//wanted"]); // on Windows a path may have both slashes
        Assert.Equal(["wanted"], Directory.GetFiles(Path.Join(_folder, "maps")).Select(Path.GetFileName));
    }

    private static void Write(string folder, int year, params string[] files)
    {
        Directory.CreateDirectory(folder);
        foreach (string file in files)
        {
            File.WriteAllText(Path.Join(folder, file), "");
            File.SetLastWriteTimeUtc(Path.Join(folder, file), new(year, 1, 1)); // two files of one moment would count as the same
        }
    }
}
