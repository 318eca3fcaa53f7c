using System.Diagnostics;
using Engine.Assets;
using Engine.Audio;
using Engine.Movies;
using Engine.Rendering;
using Engine.Rendering.Textures;
using Engine.Tests.Rendering;

namespace Engine.Tests.Movies;

public sealed class MovieTests : IDisposable
{
    private static readonly string MovieFile = MakeMovie();
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void APlayerShowsTheMovieOnceAndReportsItsEnd()
    {
        MoviePlayer player = new GameObject("screen").AddComponent<MoviePlayer>();
        int opened = 0, ended = 0;
        player.Path = MovieFile;
        player.Opened = () => opened++;
        player.Ended += _ => ended++;
        Color32 upper = default, lower = default;
        RunUntil(() =>
        {
            if (opened == 1 && player.Texture is { } texture)
                (upper, lower) = (texture.GetPixel(8, texture.Height - 4), texture.GetPixel(8, 4));
            return ended > 0;
        });
        RunUntil(() => true);
        Assert.Equal((1, 1), (opened, ended));
        Assert.True(upper is { R: > 200, B: < 50 }, $"the upper half is red, not {upper}");
        Assert.True(lower is { R: < 50, B: > 200 }, $"the lower half is blue, not {lower}");
        Assert.InRange(player.Length, 0.4f, 0.6f);
    }

    [Fact]
    public void WhoeverHearsThatAMovieIsOpenMayOpenAnother()
    {
        MoviePlayer player = new GameObject("screen").AddComponent<MoviePlayer>();
        int opened = 0, ended = 0;
        player.Path = MovieFile;
        player.Opened = () =>
        {
            if (++opened == 1)
                player.Play();
        };
        player.Ended += _ => ended++;
        RunUntil(() => ended > 0);
        Assert.Equal((2, 1), (opened, ended));
    }

    [Fact]
    public void AVideoHasItsControlOnceItIsOpenAndCanLoop()
    {
        MediaPlayer player = new GameObject("screen").AddComponent<MediaPlayer>();
        player.VideoPath = MovieFile;
        player.Prepare();
        Assert.Null(player.Control);
        RunUntil(() => player.Control is not null);
        Assert.False(player.IsPlaying);
        player.Control!.IsLooping = true;
        player.Control.Play();
        float furthest = 0f;
        RunUntil(() =>
        {
            bool hasStartedAgain = player.Position < furthest;
            furthest = player.Position;
            return hasStartedAgain;
        });
        Assert.True(player.IsPlaying);
    }

    [Fact]
    public void AVideoPlaysAgainAfterItsEnd()
    {
        MediaPlayer player = new GameObject("screen").AddComponent<MediaPlayer>();
        player.Open(MovieFile, plays: true);
        RunUntil(() => player.IsPlaying);
        RunUntil(() => !player.IsPlaying);
        player.Play();
        RunUntil(() => true);
        Assert.True(player.IsPlaying);
    }

    [Theory, InlineData(1), InlineData(4)]
    public void AFullScreenMovieReachesTheScreen(int antiAliasing)
    {
        using DrawingFixture drawing = new();
        Quality.AntiAliasing = antiAliasing;
        Assert.True(FullScreenMovie.Play(MovieFile, Color.Blue, keepsAspect: false)); // as blue as the movie's lower half
        FullScreenMovie.RunFrame();
        FullScreenMovie.Stop();
        Quality.AntiAliasing = 1;
        drawing.Device.BeginFrame(); // reads from the screen itself now
        Texture2D picture = new(1, 1, TextureFormat.RGB24, mipmaps: false);
        picture.ReadPixels(new(8f, 8f, 1f, 1f));
        Assert.True(picture.GetPixel(0, 0) is { R: < 50, B: > 200 }, $"blue, not {picture.GetPixel(0, 0)}");
    }

    [Fact]
    public void TheGameIsHeardAfterAFullScreenMovieThatCameBeforeItsFirstSound()
    {
        using DrawingFixture drawing = new();
        Assert.True(FullScreenMovie.Play(MovieFile, Color.Black, keepsAspect: true));
        FullScreenMovie.Stop();
        Assert.Same(World.Current.System<AudioSystem>().Mixer, AudioOutput.Mixer);
    }

    [Fact]
    public void AFullScreenMovieSaysWhetherItCanBePlayed()
    {
        Assert.True(FullScreenMovie.Play(MovieFile, Color.Black, keepsAspect: true));
        Assert.False(FullScreenMovie.Play(MovieFile + "x", Color.Black, keepsAspect: true));
        Assert.False(FullScreenMovie.Play(typeof(MovieTests).Assembly.Location, Color.Black, keepsAspect: true));
    }

    private void RunUntil(Func<bool> isDone) => Eventually.True(() =>
    {
        _world.RunFrame(0.02f);
        return isDone();
    });

    /// <summary>Half a second, red above and blue below.</summary>
    private static string MakeMovie()
    {
        string file = Path.Combine(AppPaths.PersistentData, "a movie.mp4");
        using Process tool = Process.Start("ffmpeg", [
            "-v", "error", "-f", "lavfi", "-i", "color=red:size=64x16:duration=0.5", "-f", "lavfi", "-i", "sine=duration=0.5",
            "-vf", "pad=64:32:0:0:blue", "-pix_fmt", "yuv420p", file]);
        tool.WaitForExit();
        return file;
    }
}
