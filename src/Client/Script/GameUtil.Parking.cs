using Client.Lua;
using Client.Res.Parking;

namespace Client.Script;

/// <summary>Keeping objects that a script has finished with, for the next who needs one.</summary>
public static partial class GameUtil
{
    /// <summary>Takes back a parked object with what was parked beside it, or nil twice.</summary>
    [ScriptFunction(IsLenient = true)]
    public static (EngineObject? Parked, EngineObject? Companion) FindResCache(string key)
    {
        ResCache.Instance.FindResCache(key, out ResCacheItem item);
        return (item.obj, item.userData.Exists() ? item.userData : null);
    }

    /// <summary>Parks an object that the script has finished with, and maybe what belongs to it.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void AddResCache(string key, EngineObject parked, EngineObject? companion = null)
        => ResCache.Instance.AddResCache(key, parked, companion);

    /// <summary>Destroys what has been parked for too long, up to a number of objects; returns how many.</summary>
    [ScriptFunction(IsLenient = true)]
    public static int UpdateResCache(int most) => ResCache.Instance.UpdateResCache(most);

    [ScriptFunction]
    public static void RemoveAllResCache() => ResCache.Instance.RemoveAll();

    [ScriptFunction]
    public static int GetResCacheCount() => ResCache.Instance.GetCount();

    [ScriptFunction(IsLenient = true)]
    public static void SetMaxResCacheCount(int count) => ResCache.Instance.maxCount = count;

    [ScriptFunction(IsLenient = true)]
    public static void SetMaxResCacheTime(float seconds) => ResCache.Instance.maxTime = seconds;
}
