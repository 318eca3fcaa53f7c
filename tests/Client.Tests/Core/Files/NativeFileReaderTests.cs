/*
 * Reads one file through each kind of call of NativeFileReader, with a temporary folder mounted as
 * layer 0, and records which calls tell the listener. Layer and listener are static state, so
 * Dispose takes the listener off before the folder goes.
 */
using Client.Core.Files;

namespace Client.Tests.Core.Files;

public sealed class NativeFileReaderTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("reader").FullName;

    public void Dispose()
    {
        NativeFileReader.SetResRecordTools(null);
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void ReadsAnswerInEveryFormAndTheListenerHearsOfEachWholeFileRead()
    {
        File.WriteAllText(Path.Join(_folder, "Ä.txt"), "grüße");
        NativeFileReader.InitPackageLayer(0, _folder, readsLooseFiles: true);
        Listener listener = new();
        NativeFileReader.SetResRecordTools(listener);

        // The file is written as Ä.txt: names match whatever their case, also beyond ASCII.
        Assert.Equal("grüße", NativeFileReader.ReadAllText("ä.TXT"));
        Assert.Null(NativeFileReader.TryReadAllBytes("missing"));
        Assert.Contains("failed to read file: missing", Assert.Throws<IOException>(() => NativeFileReader.ReadAllBytes("missing")).Message);
        using (NativeFileReader.NativeBufferStream stream = NativeFileReader.OpenStream("Ä.txt"))
        {
            Assert.Equal("grüße", new StreamReader(stream).ReadToEnd());
            // Disposes early, so the end of the using block has to cope with a stream already
            // closed.
            stream.Dispose();
        }
        // Paths arrive as the caller spelled them, and failed reads are reported too.
        Assert.Equal(["ä.TXT", "missing", "missing", "Ä.txt"], listener.Paths);

        Assert.False(NativeFileReader.ReadSepFileBuffer("missing", out nint address, out _));
        // The address left by a failed read must be accepted here.
        NativeFileReader.ReleaseFileBuffer(address);
        Assert.True(NativeFileReader.ReadSepFileBuffer(Path.Join(_folder, "Ä.txt"), out address, out int length));
        NativeFileReader.ReleaseFileBuffer(address);
        // Five letters, but ü and ß take two bytes each in UTF-8: 7.
        Assert.Equal(7, length);
        Assert.True(NativeFileReader.IsFileExist("Ä.txt"));
        Assert.Equal(4, listener.Paths.Count);
    }

    private sealed class Listener : IResRecordTools
    {
        public List<string> Paths { get; } = [];

        public void AddFile(string path) => Paths.Add(path);
    }
}
