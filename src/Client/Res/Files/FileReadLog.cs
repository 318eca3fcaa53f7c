using System.Diagnostics;
using System.Text;
using Client.Core.Files;
using NativeBufferStream = Client.Core.Files.NativeFileReader.NativeBufferStream;

namespace Client.Res.Files;

/// <summary>Opens files and notes how long that takes, if somebody wants to know. Any thread.</summary>
internal sealed class FileReadLog : WorldSystem
{
    private readonly List<(string Path, double Seconds)> _reads = []; // also the lock
    private volatile bool _isOn;

    /// <summary>Opens a file; none when it can't be read.</summary>
    public NativeBufferStream? Open(string path)
    {
        if (!_isOn)
            return OpenStreamOrNull(path);
        lock (_reads) // files are opened in turn, so that the times are those of single reads
        {
            long start = Stopwatch.GetTimestamp();
            NativeBufferStream? stream = OpenStreamOrNull(path);
            if (stream is not null)
                _reads.Add((path, Stopwatch.GetElapsedTime(start).TotalSeconds));
            return stream;
        }
    }

    /// <summary>Switches the log; switching it on starts it anew.</summary>
    public void Switch(bool on)
    {
        lock (_reads)
        {
            _isOn = on;
            if (on)
                _reads.Clear();
        }
    }

    public override string ToString()
    {
        lock (_reads)
        {
            StringBuilder text = new("=============iolog=============\n");
            foreach ((string path, double seconds) in _reads)
                text.Append($"{path} @ {seconds * 1000} ms\n");
            return text.Append($"total time: {_reads.Sum(entry => entry.Seconds) * 1000} ms\n").ToString();
        }
    }

    private static NativeBufferStream? OpenStreamOrNull(string path)
    {
        try
        {
            return NativeFileReader.OpenStream(path);
        }
        catch (IOException)
        {
            return null;
        }
    }
}
