using System.Collections.Concurrent;
using System.Diagnostics;

namespace Engine.Movies;

/// <summary>A movie's pictures in their order, decoded beside the game and a few ahead.</summary>
internal sealed class MoviePictures : IDisposable
{
    /// <summary>Pictures a second; others are dropped or shown twice.</summary>
    private const int Rate = 30;

    /// <summary>A decoder that has computed for so long without showing anything won't any more.</summary>
    private static readonly TimeSpan MostWork = TimeSpan.FromSeconds(10);

    private readonly BlockingCollection<byte[]> _ready = new(boundedCapacity: 4);
    private readonly ConcurrentBag<byte[]> _used = [];
    private readonly Process? _tool;
    private int _taken;
    private TimeSpan? _workBefore; // how long the decoder had computed when its pictures ran out

    /// <param name="keepsAspect">Whether to cut off what doesn't fit instead of stretching.</param>
    /// <param name="start">Where in the movie to begin, in seconds.</param>
    public MoviePictures(MovieInfo movie, int width, int height, bool keepsAspect, float start)
    {
        string scale = keepsAspect
            ? $"scale={width}:{height}:force_original_aspect_ratio=increase,crop={width}:{height}"
            : $"scale={width}:{height}";
        _tool = MovieTool.Start(
            "ffmpeg", "-v", "error", "-nostdin", "-ss", FormattableString.Invariant($"{start:0.###}"),
            "-max_pixels", $"{MovieTool.LargestPicture}", "-i", MovieTool.File(movie.Path),
            "-an", "-vf", $"{scale},vflip", "-r", $"{Rate}", "-pix_fmt", "rgba", "-f", "rawvideo", "-");
        new Thread(() => Decode(width * height * 4)) { IsBackground = true, Name = "movie pictures" }.Start();
    }

    /// <summary>Whether the last picture has been taken.</summary>
    public bool IsOver => _ready.IsCompleted || (_tool is not null && _workBefore is { } before && MovieTool.WorkOf(_tool) - before > MostWork);

    /// <summary>Copies the picture that belongs to a moment, if it is another than the last one taken.</summary>
    /// <param name="seconds">Time since the beginning.</param>
    /// <param name="target">The picture's pixels: red, green, blue, alpha, from the lowest row up.</param>
    public bool TryTake(double seconds, Span<byte> target)
    {
        byte[]? newest = null;
        while (_taken <= seconds * Rate && _ready.TryTake(out byte[]? picture))
        {
            if (newest is not null)
                _used.Add(newest);
            newest = picture;
            _taken++;
        }
        _workBefore = newest is null && _ready.Count == 0 && _tool is not null ? _workBefore ?? MovieTool.WorkOf(_tool) : null;
        if (newest is null)
            return false;
        newest.CopyTo(target);
        _used.Add(newest);
        return true;
    }

    public void Dispose()
    {
        _tool?.Kill();
        while (!_ready.IsCompleted)
            _ready.TryTake(out _, millisecondsTimeout: 10); // lets the decoder out of its waiting
        _tool?.Dispose();
    }

    private void Decode(int pictureSize)
    {
        try
        {
            while (_tool is not null)
            {
                byte[] picture = _used.TryTake(out byte[]? used) ? used : new byte[pictureSize];
                _tool.StandardOutput.BaseStream.ReadExactly(picture);
                _ready.Add(picture);
            }
        }
        catch (IOException) // the end of the movie, or of the wish to see it
        {
        }
        finally
        {
            _ready.CompleteAdding();
        }
    }
}
