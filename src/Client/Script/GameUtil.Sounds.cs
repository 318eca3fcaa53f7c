using Client.Lua;
using Client.Sounds;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <summary>Sounds and their channels.</summary>
public static partial class GameUtil
{
    /// <summary>Returns a player for a sound, or nil when the channel has none to spare: the clip, the channel, 0 (important) to 255.</summary>
    public static int RequestSound(nint L)
    {
        CheckArguments(L, "RequestSound", "string", "string", "number [0-255]");
        SoundOne? player = SoundCacheMan.Instance.RequestSound(TextAt(L, 1), TextAt(L, 2), LuaNativeApi.lua_tointeger(L, 3));
        LuaHelper.PushObject(L, player, "SoundOne");
        return 1;
    }

    public static int GetSoundMute(nint L)
    {
        CheckArguments(L, "GetSoundMute", "string");
        return Give(L, SoundCacheMan.Instance.GetMute(TextAt(L, 1)));
    }

    /// <summary>Mutes a channel: its name, whether it is muted, and maybe whether that goes for the sounds that play now.</summary>
    public static int SetSoundMute(nint L)
    {
        CheckArguments(L, "SetSoundMute", "string", "boolean");
        SoundCacheMan.Instance.SetMute(TextAt(L, 1), LuaNativeApi.lua_toboolean(L, 2), LuaNativeApi.lua_gettop(L) < 3 || LuaNativeApi.lua_toboolean(L, 3));
        return 0;
    }

    /// <summary>Chooses how many sounds a channel plays at once.</summary>
    public static int SetSoundMaxCount(nint L)
    {
        CheckArguments(L, "SetSoundMaxCount", "string", "number");
        SoundCacheMan.Instance.SetVolumeMaxCount(TextAt(L, 1), LuaNativeApi.lua_tointeger(L, 2));
        return 0;
    }

    public static int GetVolume(nint L)
    {
        CheckArguments(L, "SetVolume", "string");
        return Give(L, SoundCacheMan.Instance.GetVolume(TextAt(L, 1)));
    }

    public static int SetVolume(nint L)
    {
        CheckArguments(L, "SetVolume", "string", "number");
        SoundCacheMan.Instance.SetVolume(TextAt(L, 1), LuaNativeApi.ToFloat(L, 2));
        return 0;
    }

    /// <summary>Chooses whether clips that nobody plays are let go after a while.</summary>
    public static int SetCanClearCache(nint L)
    {
        CheckArguments(L, "SetCanClearCache", "bool");
        SoundCacheMan.Instance.isCanClearCache = LuaNativeApi.lua_toboolean(L, 1);
        return 0;
    }

    public static int ClearCacheSound(nint L)
    {
        SoundCacheMan.Instance.ClearCacheSound();
        return 0;
    }

    /// <summary>Sets how loud the music and the sounds of story scenes are.</summary>
    public static int SetCGVolume(nint L)
    {
        (StaticAttributes.MusicVolume, StaticAttributes.SoundVolume) = (LuaNativeApi.ToFloat(L, 1), LuaNativeApi.ToFloat(L, 2));
        return 0;
    }
}
