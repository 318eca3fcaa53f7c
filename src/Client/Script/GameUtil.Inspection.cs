using System.Collections;
using System.Text;
using System.Xml.Linq;
using Client.Core;
using Client.Core.Files;
using Client.Diagnostics;
using Client.Lua;
using Client.Res.Bundles;
using Client.Settings;

namespace Client.Script;

/// <summary>What developers see: figures on the screen, which objects scripts hold, and which effects can't be loaded.</summary>
public static partial class GameUtil
{
    /// <summary>How many objects the scripts hold.</summary>
    [ScriptFunction]
    public static int GetObjMapCount() => LuaHelper.objectTable.Count;

    /// <summary>Writes how many objects of each class the scripts hold, the most frequent first.</summary>
    [ScriptFunction]
    public static void PrintObjMapTypesInfo()
    {
        StringBuilder report = new();
        report.AppendLine($"Total obj count: {LuaHelper.objectTable.Count}");
        foreach ((string name, int count) in Count(LuaHelper.objectTable.Values.Select(target => target?.GetType().Name ?? "none")))
            report.AppendLine($"Type: {name}, count: {count}");
        SaveReport("typecount", report);
    }

    /// <summary>Begins to note where scripts get their objects, which is slow; the next call writes it down and ends that.</summary>
    [ScriptFunction]
    public static void PrintObjTraceInfo()
    {
        LuaState scripts = LuaStateHolder.state!;
        Dictionary<nint, string> origins = scripts.ObjectOrigins ?? [];
        scripts.ObjectOrigins = scripts.ObjectOrigins is null ? origins : null;
        StringBuilder report = new();
        report.AppendLine($"Total Obj Count: {origins.Count}\n\n");
        foreach ((string origin, int count) in Count(origins.Values))
            report.AppendLine(origin).AppendLine($"this Trace Count: {count}").AppendLine();
        SaveReport("objtracecount", report);
    }

    /// <summary>Takes an object from the scripts at once instead of when they have forgotten it.</summary>
    [ScriptFunction]
    public static int UnbindUserData(nint L) => LuaHelper.UnbindUserdata(L);

    /// <summary>Loads every effect of the skills once, one after the other, and lists them in a file; the log tells which fail.</summary>
    [ScriptFunction]
    public static void CheckSkillGfx()
        => ClientHost.Instance.StartRoutine(CheckSkillGfxTask(Path.Join(ClientHost.Instance.AssetsPath, "checkskillgfx.txt")));

    [ScriptFunction]
    public static float GetFPS() => FrameRateCounter.OfGame.PerSecond;

    [ScriptFunction(IsLenient = true)]
    public static void ShowFPS(bool isShown) => DebugOverlay.Instance.ShowFPS(isShown);

    [ScriptFunction(IsLenient = true)]
    public static void ShowServerTime(bool isShown) => DebugOverlay.Instance.ShowServerTime(isShown);

    [ScriptFunction(IsLenient = true)]
    public static void ShowStat(bool isShown) => DebugOverlay.Instance.ShowStat(isShown);

    /// <summary>Shows a text in a rectangle of pixels.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void AddStatInfo(float x, float y, float width, float height, string? text)
        => DebugOverlay.Instance.AddStatInfo(new(x, y, width, height), text ?? "");

    [ScriptFunction]
    public static void RemoveAllStatInfo() => DebugOverlay.Instance.RemoveAllStatInfo();

    /// <summary>Switches the calls of every frame to the scripts.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void EnableTick(bool isOn) => ClientHost.Instance.EnableTick(isOn);

    /// <summary>Scripts mark with it what a profiler should measure; there is none.</summary>
    [ScriptFunction]
    public static void BeginSamp() { }

    /// <inheritdoc cref="BeginSamp"/>
    [ScriptFunction]
    public static void EndSamp() { }

    [ScriptFunction]
    public static bool IsRunningInEditor() => false;

    /// <summary>Scripts of an older debugging aid hand it the points of an area; it only checks them.</summary>
    [ScriptFunction]
    public static void SelectorGizmosDebug(
        [ArgumentError("SetSelectorGizmos: param 1 must be table")] Vector2[] points,
        [ArgumentError("SetSelectorGizmos: param 2 must be usredata")] EngineObject target) { }

    /// <summary>Scripts of an older debugging aid still call this; it does nothing.</summary>
    [ScriptFunction]
    public static void PauseTrigger() { }

    private static IEnumerator CheckSkillGfxTask(string reportFile)
    {
        File.WriteAllText(reportFile, "");
        XElement table = SafeXml.Parse(NativeFileReader.ReadAllText("Configs/SkillGfxData.xml"));
        int count = 0;
        foreach (XElement effect in table.Elements("SkillGfx"))
        {
            if (effect.Attribute("FilePath")?.Value is not { Length: > 0 } path)
                continue;
            count++;
            Log.Warning("gfx load: " + path);
            File.AppendAllText(reportFile, path + "\n");
            bool isLoaded = false;
            ResourceCache.AsyncLoadAndUnloadBundle(path, syncIO: false, createImmediate: false, asset =>
            {
                isLoaded = true;
                if (asset is null)
                    Log.Warning("load failed");
            });
            while (!isLoaded)
                yield return null;
        }
        string end = $"Check skill gfx finished, count = {count}";
        Log.Warning(end);
        File.AppendAllText(reportFile, end);
    }

    private static IEnumerable<(string Text, int Count)> Count(IEnumerable<string> texts)
        => texts.CountBy(text => text).OrderByDescending(pair => pair.Value).Select(pair => (pair.Key, pair.Value));

    private static void SaveReport(string name, StringBuilder report)
    {
        Dictionary<string, int> written = LuaStateHolder.state!.Reports;
        int number = written[name] = written.GetValueOrDefault(name, -1) + 1;
        string fileName = $"{name}_{number}.txt";
        File.WriteAllText(Path.Join(ClientHost.Instance.AssetsPath, fileName), report.ToString());
        Log.Warning("save to " + fileName);
    }
}
