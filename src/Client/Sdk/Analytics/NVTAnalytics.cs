/*
 * Takes what scripts tell about levels, pages, purchases and events and keeps none of it:
 * StartLevel, FinishLevel and FailLevel write a line to the log, Tag releases its callback, and
 * the other methods are empty. No state is shared, so the calls may come in any order or not at
 * all.
 */
using Client.Lua;

namespace Client.Sdk.Analytics;

/// <summary>Scripts tell here how the game is played. This edition has no service that would hear it.</summary>
[ForScripts]
public sealed class NVTAnalytics
{
    public static void Start() { }

    public static void SetLogEnabled(bool on) { }

    public static void onKillProcess() { }

    public static void ProfileSignIn(string id, string provider) { }

    public static void ProfileSignOff() { }

    public static void SetUserLevel(int level) { }

    public static void StartLevel(string level) => Log.Info("NVTAnalytics StartLevel :" + level);

    public static void FinishLevel(string level) => Log.Info("NVTAnalytics FinishLevel :" + level);

    public static void FailLevel(string level) => Log.Info("NVTAnalytics FailLevel :" + level);

    public static void Event(string id) { }

    public static void EventWithLabel(string id, string label) { }

    public static void EventWithKeyValue(string id, string key, string value) { }

    public static void EventWithKeyValue2(string id, string key1, string value1, string key2, string value2) { }

    public static void PageBegin(string page) { }

    public static void PageEnd(string page) { }

    public static void Buy(string item, int count, double price) { }

    public static void Use(string item, int count, double price) { }

    /// <summary>
    /// The one instance method here: a call needs an object, so the class can't become static as it
    /// stands.
    /// </summary>
    public void Bonus(string item, int count, double price, int source) { }

    /// <summary>Nobody will ever answer, so the function can go at once.</summary>
    public static void Tag(string tag, LuaFunctionRef? callback) => callback?.Release();
}
