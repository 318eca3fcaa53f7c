/*
 * Checks how the shared ini reader parses sections and when it reads a file again. The reader is a
 * single instance that keeps the last file's values, so the order of Open calls within a test
 * matters. The helper gives each file the same write time, which makes a rewritten file look
 * unchanged.
 */
using System.Text;
using Client.Data;

namespace Client.Tests.Data;

public sealed class IniFileReaderTests : IDisposable
{
    private static readonly DateTime WriteTime = new(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private readonly World _world = new();
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly IniFileReader _reader = IniFileReader.Instance;

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void SectionsAreReadAndTheLaterOfTwoCounts()
    {
        Open("a.ini", " early = 1 \n# comment\n[ first ]\n名 = a = b\n;x\n[second]\nk=1\nk = 2\n[second]\nz=\n", "GBK");
        // A key before any header goes to the first section that follows, and only the first
        // equals sign divides key from value.
        Assert.Equal(("1", "a = b"), (_reader.GetValue("first", "early"), _reader.GetValue("first", "名")));
        // The second [second] replaces the earlier one whole instead of adding to it, so its k is
        // gone. Missing keys and sections give an empty string, not null.
        Assert.Equal("", _reader.GetValue("second", "k"));
        Assert.Equal("", _reader.GetValue("none", "k"));
    }

    [Fact]
    public void UnchangedFileIsReadOnceButAnotherOneOfTheSameAgeIsRead()
    {
        Open("a.ini", "[s]\nk=old", "utf-8");
        _reader.SetValue("s", "k", "set");
        _reader.SetValue("new", "k", "set");
        Open("a.ini", "[s]\nk=new", "utf-8"); // as old as before
        Assert.Equal(("set", "set"), (_reader.GetValue("s", "k"), _reader.GetValue("new", "k")));
        // A missing file leaves the values as they were.
        _reader.Open(Path.Combine(_folder, "missing.ini"));
        Assert.Equal("set", _reader.GetValue("s", "k"));
        Open("b.ini", "[s]\nk=other", "utf-8");
        // Another path is read in spite of the same write time, and sections set by hand do not
        // carry over.
        Assert.Equal(("other", ""), (_reader.GetValue("s", "k"), _reader.GetValue("new", "k")));
    }

    [Fact]
    public void UnchangedFileIsReadAnewWithAnotherEncoding()
    {
        Open("a.ini", "[s]\n名=字", "utf-8");
        string path = Path.Combine(_folder, "a.ini");
        // The UTF-8 bytes of the key turn into other characters under GBK, so the name is not
        // found until the file is read again in its own encoding.
        Assert.Equal("", _reader.Open(path, "GBK").GetValue("s", "名"));
        Assert.Equal("字", _reader.Open(path, "utf-8").GetValue("s", "名"));
    }

    [Theory, InlineData("no equals sign"), InlineData("[open")]
    public void MalformedLineEndsTheReading(string line)
    {
        Open("a.ini", $"[first]\nk=1\n[second]\nk=2\n{line}\n[third]\nk=3", "utf-8");
        // The section being read when the bad line comes is lost too; only those finished before
        // it remain.
        Assert.Equal(["1", "", ""], new[] { "first", "second", "third" }.Select(section => _reader.GetValue(section, "k")));
    }

    private void Open(string file, string text, string encodingName)
    {
        string path = Path.Combine(_folder, file);
        // The code page provider returns null for encodings it does not supply, such as UTF-8,
        // which then come from the platform.
        Encoding encoding = CodePagesEncodingProvider.Instance.GetEncoding(encodingName) ?? Encoding.GetEncoding(encodingName);
        File.WriteAllBytes(path, encoding.GetBytes(text));
        // Must follow the write, which would set the time to now.
        File.SetLastWriteTimeUtc(path, WriteTime);
        _reader.Open(path, encodingName);
    }
}
