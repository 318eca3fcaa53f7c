using Client.Lua;
using Client.UI.Guides;
using Client.UI.Motion;
using Engine;
using Engine.Animation;
using Engine.Movies;
using Engine.Particles;
using Engine.Sequences;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <summary>Cutscenes, movies and videos.</summary>
/// <remarks>Where a script asks something of an object that has no such component, it gets false, 0 or nil.</remarks>
public static partial class GameUtil
{
    private const string NoMediaPlayer = "找不到当前剧情对象下的mediaPlayer对象，请检查资源";

    /// <summary>Plays an object's cutscene, or goes on with it.</summary>
    public static int PlayCG(nint L)
    {
        FindCutscene(L)?.Play();
        return Give(L, ScriptValue.Nil);
    }

    /// <summary>Stops an object's cutscene with mode 1, and plays it with any other.</summary>
    public static int CutSceneControl(nint L)
    {
        if (FindCutscene(L) is not { } cutscene)
            Log.Warning(NoMediaPlayer);
        else if (LuaNativeApi.lua_tointeger(L, 2) == 1)
            cutscene.Stop();
        else
            cutscene.Play();
        return Give(L, ScriptValue.Nil);
    }

    public static int IsCanSkipCG(nint L) => Give(L, FindCutscene(L) is { IsSkippable: true });

    public static int IsCGPlayGameMusic(nint L) => Give(L, FindCutscene(L) is { PlaysGameMusic: true });

    /// <summary>Returns after how many seconds the player is offered to skip it.</summary>
    public static int GetCGDelaySkipSec(nint L) => Give(L, FindCutscene(L)?.SkipDelay ?? 0f);

    /// <summary>Plays a movie over the whole screen until its end or any input.</summary>
    public static int PlayMovie(nint L)
    {
        string path = LuaNativeApi.lua_isstring(L, 1) ? LuaArgument.Text(L, 1) : "";
        if (path.Length > 0 && !FullScreenMovie.Play(path, Color.Black, keepsAspect: false))
            Log.Error(path);
        return 0;
    }

    /// <summary>Opens a shipped video on an object's player, and plays it if the last argument says so.</summary>
    public static int MediaPlayerOpenFile(nint L)
    {
        GameObject target = LuaArgument.Bound<GameObject>(L, 1);
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 2), "MediaPlayerOpenFile: param 2 must be string");
        LuaArgument.Check(LuaNativeApi.IsBoolean(L, 3), "MediaPlayerOpenFile: param 3 must be boolean");
        FindMediaPlayer(target)?.Open(LuaArgument.Text(L, 2), LuaNativeApi.lua_toboolean(L, 3));
        return Give(L, ScriptValue.Nil);
    }

    public static int MediaPlayerIsPlaying(nint L) => Give(L, FindMediaPlayer(LuaArgument.Bound<GameObject>(L, 1))?.Control is { CanPlay: true });

    /// <summary>Returns the video's length in milliseconds.</summary>
    public static int MediaPlayerPlay(nint L)
    {
        MediaControl? control = FindMediaPlayer(LuaArgument.Bound<GameObject>(L, 1))?.Control;
        control?.Play();
        return Give(L, control?.Duration ?? 0f);
    }

    /// <summary>Returns the video's length in milliseconds when it was playing, else nil.</summary>
    public static int MediaPlayerStop(nint L)
    {
        if (FindMediaPlayer(LuaArgument.Bound<GameObject>(L, 1)) is not { IsPlaying: true, Control: { } control })
            return Give(L, ScriptValue.Nil);
        control.Stop();
        return Give(L, control.Duration);
    }

    /// <summary>
    /// Holds a story scene while a player types: the scene's root object, 1 for a video in it, and the object of the comments
    /// that run over it.
    /// </summary>
    public static int InputFieldPopUpHandle(nint L) => HoldStory(L, hold: true);

    /// <summary>Lets it go on.</summary>
    public static int InputFieldHideHandle(nint L) => HoldStory(L, hold: false);

    private static int HoldStory(nint L, bool hold)
    {
        GameObject story = LuaArgument.Bound<GameObject>(L, 1);
        if (LuaNativeApi.lua_tointeger(L, 2) != 1)
            HoldCutscene(story, hold);
        else if (story.Transform.Find("canvas/movieobj")?.GetComponent<MediaPlayer>() is not { } player)
            Log.Warning(NoMediaPlayer);
        else if (hold)
            player.Control?.Pause();
        else
            player.Control?.Play();
        foreach (EUITweenPosition comment in LuaArgument.Bound<GameObject>(L, 3).GetComponent<BarrageLine>()?.tweenList ?? [])
        {
            if (comment.Exists())
                comment.m_Pause = hold;
        }
        return 0;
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

    private static Cutscene? FindCutscene(nint L) => LuaArgument.Bound<GameObject>(L, 1).GetComponent<Cutscene>();

    private static MediaPlayer? FindMediaPlayer(GameObject target)
    {
        MediaPlayer? player = target.GetComponent<MediaPlayer>();
        if (player is null)
            Log.Warning(NoMediaPlayer);
        return player;
    }
}
