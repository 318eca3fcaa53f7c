using Client.Lua;
using Client.UI.Guides;
using Client.UI.Motion;
using Engine;
using Engine.Movies;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <summary>Movies and videos.</summary>
public static partial class GameUtil
{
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
        return 0;
    }

    public static int MediaPlayerIsPlaying(nint L) => Give(L, FindMediaPlayer(LuaArgument.Bound<GameObject>(L, 1))?.Control is { CanPlay: true });

    /// <summary>Returns the video's length in milliseconds.</summary>
    public static int MediaPlayerPlay(nint L)
    {
        MediaControl? control = FindMediaPlayer(LuaArgument.Bound<GameObject>(L, 1))?.Control;
        control?.Play();
        return Give(L, control?.Duration ?? 0f);
    }

    /// <summary>Returns the video's length in milliseconds when it was playing.</summary>
    public static int MediaPlayerStop(nint L)
    {
        if (FindMediaPlayer(LuaArgument.Bound<GameObject>(L, 1)) is not { IsPlaying: true, Control: { } control })
            return 0;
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
            Log.Warning("找不到当前剧情对象上的CutScene组件，请检查资源");
        else if (story.Transform.Find("canvas/movieobj")?.GetComponent<MediaPlayer>() is not { } player)
            Log.Warning("找不到当前剧情对象下的mediaPlayer对象，请检查资源");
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

    private static MediaPlayer? FindMediaPlayer(GameObject target)
    {
        MediaPlayer? player = target.GetComponent<MediaPlayer>();
        if (player is null)
            Log.Warning("找不到当前剧情对象下的mediaPlayer对象，请检查资源");
        return player;
    }
}
