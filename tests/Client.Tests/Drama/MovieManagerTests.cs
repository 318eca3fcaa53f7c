/*
 * Plays a short generated movie through PlayMovieMgr on one screen object, steered from Lua as
 * game scripts would do it. The constructor registers Lua callbacks that append words to the
 * global string heard, and the tests run frames until heard has exactly the expected words. The
 * string only grows, so a callback that comes twice or in the wrong order shows up in every later
 * comparison. The last test checks MobileMoviePlayEnd, which reports to the global function
 * OnCGPlayEnd instead.
 */
using System.Diagnostics;
using Client.Drama.Movies;
using Client.Tests.Lua;
using Engine.Assets;
using Engine.Movies;

namespace Client.Tests.Drama;

public sealed class MovieManagerTests : IDisposable
{
    /// <summary>
    /// Made once for the whole class, since a static field is initialised once and xunit creates a
    /// new instance for each case.
    /// </summary>
    private static readonly string MovieFile = MakeMovie();
    private readonly World _world = new();
    private readonly ScriptHost _scripts = new();
    private readonly GameObject _screen = new("screen");

    public MovieManagerTests()
    {
        // The manager must be there before the script runs, because the script fetches it at once
        // and registers its callbacks on it.
        _screen.AddComponent<PlayMovieMgr>();
        _scripts.Run("""
            heard, movie = '', GameObject.Find('screen'):GetComponent('PlayMovieMgr')
            function note(what) return function() heard = heard .. what .. ' ' end end
            function OnCGPlayEnd() heard = heard .. 'end ' end
            movie:RegisterCall(note 'over', note 'open')
            """);
    }

    private string? Heard => _scripts.Run("return heard");

    public void Dispose()
    {
        _world.Dispose();
        _scripts.Dispose();
    }

    [Theory, InlineData(typeof(MoviePlayer)), InlineData(typeof(MediaPlayer))]
    public void ScriptsHearOnceOfEachMovie(Type player)
    {
        // Only MediaPlayer gets its events wired by hand here; the case with MoviePlayer must work
        // without it.
        if (_screen.AddComponent(player) is MediaPlayer media)
        {
            media.Opened.AddListener(_screen.GetComponent<PlayMovieMgr>()!.recodeFunc); // as scenes do
            media.Ended.AddListener(_screen.GetComponent<PlayMovieMgr>()!.overFunc);
        }
        _scripts.Run($"movie:Init('{MovieFile}') movie:Play()");
        // The comparison is exact: a second "open " or "over " would keep it from coming true.
        RunUntil(() => Heard == "open over ");
        Assert.Equal("false", _scripts.Run("return movie:GetPauseState()"));
        _scripts.Run("movie:Play()"); // nobody asked to hear of this one
        RunUntil(() => _screen.GetComponent<MovieScreen>()!.Texture is not null);
        // The movie lasts 0.4 s, so at 0.2 s it has surely opened, and a callback left over from
        // the first play would have been heard.
        RunUntil(() => _screen.GetComponent<MovieScreen>()!.Position > 0.2f);
        Assert.Equal("open over ", Heard);
        // Assigning nil doesn't take back the function set just before it: "again " is still
        // expected at the end of this play.
        _scripts.Run("movie.m_fanishCall = note 'again' movie.m_fanishCall = nil movie:Play()");
        RunUntil(() => Heard == "open over again ");
        Assert.Empty(_scripts.Errors);
    }

    [Fact]
    public void PausedMovieWaits()
    {
        _screen.AddComponent<MoviePlayer>();
        _scripts.Run($"movie:Init('{MovieFile}') movie:Play() movie:Pause()");
        // 200 frames of 0.02 s are 4 s, ten times the length of the movie, so without the pause it
        // would be over by now.
        for (int i = 0; i < 200; i++)
            _world.RunFrame(0.02f);
        Assert.Equal("true", _scripts.Run("return movie:GetPauseState()"));
        Assert.Equal("", Heard);
        _scripts.Run("movie:RecoverPlay()");
        RunUntil(() => Heard == "open over ");
    }

    [Fact]
    public void VideoThatIsStoppedBeforeItIsOpenStaysClosed()
    {
        // The other player is the witness: it starts later with the same file, so once it has
        // played 0.2 s the stopped one has had time to open too.
        MediaPlayer stopped = _screen.AddComponent<MediaPlayer>(), other = new GameObject("other").AddComponent<MediaPlayer>();
        _scripts.Run($"movie:Init('{MovieFile}') movie:Play() movie:Stop()");
        other.Open(MovieFile, plays: true);
        RunUntil(() => other.Position > 0.2f);
        Assert.Null(stopped.Texture);
    }

    [Fact]
    public void MovieThatCantBePlayedIsOver()
    {
        // The file exists, so this isn't the case of an invalid path. The end is told without an
        // "open " before it, so scripts that wait for the end don't hang.
        string file = Path.Combine(AppPaths.PersistentData, "damaged.mp4");
        File.WriteAllText(file, "not a movie");
        _screen.AddComponent<MoviePlayer>();
        _scripts.Run($"movie:Init('{file}') movie:Play()");
        RunUntil(() => Heard == "over ");
    }

    [Fact]
    public void EachPlayOfAVideoHasOneEnd()
    {
        _screen.AddComponent<MediaPlayer>();
        // The first overFunc ends the play and uses up "over". The second finds no play to end, so
        // "late" isn't heard until the next Play has its own end.
        _scripts.Run($"movie:Init('{MovieFile}') movie:Play() movie:overFunc() movie.m_fanishCall = note 'late' movie:overFunc()");
        Assert.Equal("over ", Heard);
        _scripts.Run("movie:Play() movie:overFunc()");
        Assert.Equal("over late ", Heard);
    }

    [Theory, InlineData(""), InlineData("nowhere.mp4")]
    public void NothingIsThereToPlay(string path)
    {
        List<string> warnings = [];
        Engine.Log.ReceivedAnyThread += Note;
        // All five calls together may log one warning only, which Assert.Single checks below.
        _scripts.Run($"movie:Init('{path}') movie:Play() movie:Pause() movie:RecoverPlay() movie:Stop()");
        Engine.Log.ReceivedAnyThread -= Note;
        Assert.Equal("播放视频的路径是无效的！！！ path：" + path, Assert.Single(warnings));
        Assert.Equal("false", _scripts.Run("return movie:GetPauseState()"));

        void Note(string text, string trace, Engine.LogKind kind) => warnings.Add(text);
    }

    [Fact]
    public void SceneTellsTheScriptsOfTheEnd()
    {
        MobileMoviePlayEnd end = _screen.AddComponent<MobileMoviePlayEnd>();
        end.m_movie = new GameObject("player").AddComponent<MoviePlayer>();
        // Nothing calls Play here: the player has to start from its Path alone.
        end.m_movie.Path = MovieFile;
        RunUntil(() => Heard == "end ");
        // The two calls add one word between them, so "end " becomes "end end " and not "end end
        // end ".
        end.SetMp4PlayEnd();
        end.SetMp4PlayEnd();
        Assert.Equal("end end ", Heard);

        end.DestroyNow();
        end.m_movie.Play();
        bool isOver = false;
        // Heard must stay as it is, so it can't tell when the movie is over; the test listens to
        // the player itself.
        end.m_movie.Ended += _ => isOver = true;
        RunUntil(() => isOver);
        Assert.Equal("end end ", Heard);
    }

    /// <summary>
    /// One frame of 0.02 s runs before each look at the condition, so the world moves on only while
    /// somebody waits.
    /// </summary>
    private void RunUntil(Func<bool> isDone) => Eventually.True(() =>
    {
        _world.RunFrame(0.02f);
        return isDone();
    });

    /// <summary>
    /// Needs ffmpeg on the search path. The file is complete only when the process has exited,
    /// hence the wait.
    /// </summary>
    private static string MakeMovie()
    {
        string file = Path.Combine(AppPaths.PersistentData, "scene.mp4");
        using Process tool = Process.Start("ffmpeg", ["-v", "error", "-f", "lavfi", "-i", "color=red:size=16x16:duration=0.4", file]);
        tool.WaitForExit();
        return file;
    }
}
