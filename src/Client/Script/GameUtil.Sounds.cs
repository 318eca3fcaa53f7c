using Client.Lua;
using Client.Sounds;

namespace Client.Script;

/// <summary>Sounds and their channels.</summary>
public static partial class GameUtil
{
    /// <summary>A player for a sound, or nil when the channel has none to spare. The priority goes from 0, important, to 255.</summary>
    [ScriptFunction]
    public static SoundOne? RequestSound(
        string clip, string channel, [ArgumentError("RequestSound: param 3 must be number [0-255]")] int priority)
        => SoundCacheMan.Instance.RequestSound(clip, channel, priority);

    [ScriptFunction]
    public static bool GetSoundMute(string channel) => SoundCacheMan.Instance.GetMute(channel);

    /// <summary>Mutes a channel, with the sounds that it plays now unless a third argument says no, as nil does.</summary>
    [ScriptFunction]
    public static void SetSoundMute(nint L, string channel, [ArgumentError("SetSoundMute: param 2 must be boolean")] bool isMuted)
        => SoundCacheMan.Instance.SetMute(channel, isMuted, LuaNativeApi.lua_gettop(L) < 3 || LuaNativeApi.lua_toboolean(L, 3));

    /// <summary>Chooses how many sounds a channel plays at once.</summary>
    [ScriptFunction]
    public static void SetSoundMaxCount(string channel, [ArgumentError("SetSoundMaxCount: param 2 must be number")] int count)
        => SoundCacheMan.Instance.SetVolumeMaxCount(channel, count);

    [ScriptFunction(ErrorName = nameof(SetVolume))]
    public static float GetVolume(string channel) => SoundCacheMan.Instance.GetVolume(channel);

    [ScriptFunction]
    public static void SetVolume(string channel, [ArgumentError("SetVolume: param 2 must be number")] float volume)
        => SoundCacheMan.Instance.SetVolume(channel, volume);

    /// <summary>Chooses whether clips that nobody plays are let go after a while.</summary>
    [ScriptFunction]
    public static void SetCanClearCache(bool isOn) => SoundCacheMan.Instance.isCanClearCache = isOn;

    [ScriptFunction]
    public static void ClearCacheSound() => SoundCacheMan.Instance.ClearCacheSound();

    /// <summary>Sets how loud the music and the sounds of story scenes are.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void SetCGVolume(float music, float sounds) => (StaticAttributes.MusicVolume, StaticAttributes.SoundVolume) = (music, sounds);
}
