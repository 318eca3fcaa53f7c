using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine.Audio;

namespace Engine.Movies;

/// <summary>A movie's sound, decoded beside the game and about a second ahead of the mixer.</summary>
internal sealed class MovieSound : IVoice, IDisposable
{
    private readonly float[] _ring = new float[1 << 17];
    private readonly Process? _tool;
    private readonly Thread _decoder;
    private readonly AutoResetEvent _hasRoom = new(initialState: false);
    private long _written;
    private long _read;
    private volatile bool _isOver;
    private volatile bool _isPaused = true;
    private volatile bool _isDisposed;

    /// <param name="start">Where in the movie to begin, in seconds.</param>
    public MovieSound(MovieInfo movie, float start)
    {
        _tool = MovieTool.Start(
            "ffmpeg", "-v", "error", "-nostdin", "-ss", FormattableString.Invariant($"{start:0.###}"), "-i", MovieTool.File(movie.Path),
            "-vn", "-ac", "2", "-ar", $"{Mixer.Frequency}", "-f", "f32le", "-");
        _decoder = new(Decode) { IsBackground = true, Name = "movie sound" };
        _decoder.Start();
    }

    public bool IsPaused { set => _isPaused = value; }

    public bool IsFinished => _isDisposed || (_isOver && Volatile.Read(ref _read) == Volatile.Read(ref _written));

    public void Play(Span<float> output, int frequency)
    {
        if (_isPaused || _isDisposed)
            return;
        long from = _read;
        int count = (int)Math.Min(output.Length, Volatile.Read(ref _written) - from);
        for (int i = 0; i < count; i++)
            output[i] += _ring[(from + i) % _ring.Length];
        Volatile.Write(ref _read, from + count);
        _hasRoom.Set();
    }

    public void Dispose()
    {
        _isDisposed = _isOver = true;
        _tool?.Kill();
        _hasRoom.Set();
        _decoder.Join();
        _tool?.Dispose();
    }

    private void Decode()
    {
        byte[] block = new byte[16 * 1024];
        try
        {
            for (int count; _tool is not null && (count = _tool.StandardOutput.BaseStream.ReadAtLeast(block, block.Length, throwOnEndOfStream: false)) > 0;)
                Store(MemoryMarshal.Cast<byte, float>(block.AsSpan(0, count)));
        }
        catch (IOException) // nobody wants to hear it any more
        {
        }
        _isOver = true;
    }

    private void Store(ReadOnlySpan<float> samples)
    {
        while (!_isOver && _written + samples.Length - Volatile.Read(ref _read) > _ring.Length)
            _hasRoom.WaitOne();
        for (int i = 0; i < samples.Length; i++)
            _ring[(_written + i) % _ring.Length] = samples[i];
        Volatile.Write(ref _written, _written + samples.Length);
    }
}
