using Engine.Rendering.Textures;

namespace Engine.Movies;

/// <summary>A movie that plays into a texture.</summary>
internal sealed class Movie : IDisposable
{
    private readonly bool _keepsAspect;
    private MoviePictures _pictures;
    private double _pictureTime; // since the decoders were started

    /// <param name="keepsAspect">Whether to cut off what doesn't fit instead of stretching.</param>
    public Movie(MovieInfo info, int width, int height, bool keepsAspect)
    {
        Info = info;
        _keepsAspect = keepsAspect;
        Texture = new(width, height, mipmaps: false) { Name = Path.GetFileName(info.Path) };
        (_pictures, Sound) = StartDecoders(0f);
    }

    public MovieInfo Info { get; }

    public Texture2D Texture { get; }

    /// <summary>To be handed to a mixer after each start; none for a silent movie.</summary>
    public MovieSound? Sound { get; private set; }

    /// <summary>In seconds.</summary>
    public float Position { get; private set; }

    public bool IsOver => _pictures.IsOver;

    /// <summary>Moves on in time.</summary>
    /// <returns>Whether there is a new picture.</returns>
    public bool Advance(float seconds)
    {
        bool isNew = _pictures.TryTake(_pictureTime, Texture.Bytes);
        if (isNew)
        {
            Texture.MarkChanged(0, Texture.Height);
            Texture.Apply();
        }
        // The clock waits for the first picture, so that a slow start cuts nothing off.
        if (isNew || _pictureTime > 0)
        {
            _pictureTime += seconds;
            Position += seconds;
            Sound?.IsPaused = false;
        }
        return isNew;
    }

    /// <summary>Holds the sound until the movie moves on.</summary>
    public void Pause() => Sound?.IsPaused = true;

    /// <summary>Goes on from another moment.</summary>
    public void Seek(float seconds)
    {
        StopDecoders();
        (_pictures, Sound) = StartDecoders(seconds);
        (_pictureTime, Position) = (0, seconds);
    }

    public void Dispose()
    {
        StopDecoders();
        Texture.DestroyNow();
    }

    private (MoviePictures Pictures, MovieSound? Sound) StartDecoders(float start)
        => (new(Info, Texture.Width, Texture.Height, _keepsAspect, start), Info.HasSound ? new MovieSound(Info, start) : null);

    private void StopDecoders()
    {
        _pictures.Dispose();
        Sound?.Dispose();
    }
}
