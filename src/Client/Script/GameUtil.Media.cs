using System.Runtime.CompilerServices;
using Client.Lua;
using Client.UI.Barrage;
using Client.UI.Motion;
using Engine.Animation;
using Engine.Movies;
using Engine.Particles;
using Engine.Sequences;

namespace Client.Script;

/// <summary>Cutscenes, movies and videos.</summary>
/// <remarks>Where a script asks something of an object that has no such component, it gets false, 0 or nil.</remarks>
public static partial class GameUtil
{
    private const string NoMediaPlayer = "找不到当前剧情对象下的mediaPlayer对象，请检查资源";

    /// <summary>Plays an object's cutscene, or goes on with it. Returns nil.</summary>
    [ScriptFunction(IsLenient = true)]
    public static object? PlayCG(GameObject story)
    {
        story.GetComponent<Cutscene>()?.Play();
        return null;
    }

    /// <summary>Stops an object's cutscene with mode 1, and plays it with any other. Returns nil.</summary>
    [ScriptFunction(IsLenient = true)]
    public static object? CutSceneControl(GameObject story, int mode)
    {
        if (story.GetComponent<Cutscene>() is not { } cutscene)
            Log.Warning(NoMediaPlayer);
        else if (mode == 1)
            cutscene.Stop();
        else
            cutscene.Play();
        return null;
    }

    [ScriptFunction(IsLenient = true)]
    public static bool IsCanSkipCG(GameObject story) => story.GetComponent<Cutscene>() is { IsSkippable: true };

    [ScriptFunction(IsLenient = true)]
    public static bool IsCGPlayGameMusic(GameObject story) => story.GetComponent<Cutscene>() is { PlaysGameMusic: true };

    /// <summary>Returns after how many seconds the player is offered to skip it.</summary>
    [ScriptFunction(IsLenient = true)]
    public static float GetCGDelaySkipSec(GameObject story) => story.GetComponent<Cutscene>()?.SkipDelay ?? 0f;

    /// <summary>Plays a movie over the whole screen until its end or any input.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void PlayMovie(string? path)
    {
        if (path is { Length: > 0 } && !FullScreenMovie.Play(path, Color.Black, keepsAspect: false))
            Log.Error(path);
    }

    /// <summary>Opens a shipped video on an object's player, and plays it if the last argument says so. Returns nil.</summary>
    [ScriptFunction]
    public static object? MediaPlayerOpenFile(
        [ArgumentError(ArgumentErrorAttribute.Traceback)] GameObject target, string path,
        [ArgumentError("MediaPlayerOpenFile: param 3 must be boolean")] bool plays)
    {
        FindMediaPlayer(target)?.Open(path, plays);
        return null;
    }

    [ScriptFunction(IsLenient = true)]
    public static bool MediaPlayerIsPlaying(GameObject target) => FindMediaPlayer(target)?.Control is { CanPlay: true };

    /// <summary>Returns the video's length in milliseconds.</summary>
    [ScriptFunction(IsLenient = true)]
    public static float MediaPlayerPlay(GameObject target)
    {
        MediaControl? control = FindMediaPlayer(target)?.Control;
        control?.Play();
        return control?.Duration ?? 0f;
    }

    /// <summary>Returns the video's length in milliseconds when it was playing, else nil.</summary>
    [ScriptFunction(IsLenient = true)]
    public static float? MediaPlayerStop(GameObject target)
    {
        if (FindMediaPlayer(target) is not { IsPlaying: true, Control: { } control })
            return null;
        control.Stop();
        return control.Duration;
    }

    /// <summary>Holds a story scene while a player types.</summary>
    /// <param name="L">The Lua thread; the object of the comments that run over the scene comes last.</param>
    /// <param name="story">The scene's root object.</param>
    /// <param name="mode">1 for a video in it.</param>
    [ScriptFunction(IsLenient = true)]
    public static void InputFieldPopUpHandle(nint L, GameObject story, int mode) => HoldStory(L, story, mode, hold: true);

    /// <summary>Lets it go on.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void InputFieldHideHandle(nint L, GameObject story, int mode) => HoldStory(L, story, mode, hold: false);

    private static void HoldStory(nint L, GameObject story, int mode, bool hold, [CallerMemberName] string function = "")
    {
        if (mode != 1)
            HoldCutscene(story, hold);
        else if (story.Transform.Find("canvas/movieobj")?.GetComponent<MediaPlayer>() is not { } player)
            Log.Warning(NoMediaPlayer);
        else if (hold)
            player.Control?.Pause();
        else
            player.Control?.Play();
        GameObject comments = LuaArgument.Living<GameObject>(L, 3, $"{function}: param 3"); // last: a story without them waits too
        foreach (EUITweenPosition comment in comments.GetComponent<BarrageLine>()?.tweenList ?? [])
            comment.IfExists()?.m_Pause = hold;
    }

    /// <summary>Holds everything that moves in a cutscene, or lets it go on.</summary>
    private static void HoldCutscene(GameObject story, bool hold)
    {
        if (story.GetComponent<Cutscene>() is not { } cutscene)
        {
            Log.Warning("找不到当前剧情对象上的CutScene组件，请检查资源");
            return;
        }
        if (hold)
            cutscene.Pause();
        else
            cutscene.Play();
        float speed = hold ? 0f : 1f;
        foreach (Animator animator in story.GetComponentsInChildren<Animator>())
            animator.Speed = speed;
        foreach (ParticleSystem particles in story.GetComponentsInChildren<ParticleSystem>())
            particles.SimulationSpeed = speed;
    }

    private static MediaPlayer? FindMediaPlayer(GameObject target)
    {
        MediaPlayer? player = target.GetComponent<MediaPlayer>();
        if (player is null)
            Log.Warning(NoMediaPlayer);
        return player;
    }
}
