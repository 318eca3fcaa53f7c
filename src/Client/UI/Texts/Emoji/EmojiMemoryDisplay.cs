using Engine.UI.Immediate;

namespace Client.UI.Texts.Emoji;

/// <summary>Tells developers how much memory the emoji take.</summary>
public static class EmojiMemoryDisplay
{
    /// <summary>Bytes of a component with its object and what belongs to it, about.</summary>
    private const long ComponentSize = 2048;

    private static readonly string[] Units = ["B", "KB", "MB", "GB", "TB", "PB"];

    private static readonly PerWorld<long> Tracked = new();

    public static void TrackObject(Component? component) => Tracked.Value += component is null ? 0 : ComponentSize;

    public static void UntrackObject(Component? component) => Tracked.Value -= component is null ? 0 : ComponentSize;

    /// <summary>Where a profiler can hook in: the work of a name begins.</summary>
    public static void MarkBegin(string marker) { }

    /// <summary>The work that began last has ended.</summary>
    public static void MarkEnd() { }

    /// <summary>A number of bytes in the largest unit that gives at least 1.</summary>
    public static string FormatBytes(double value)
    {
        int unit = 0;
        for (; value >= 1024 && unit < Units.Length - 1; unit++)
            value /= 1024;
        return $"{value:0.##} {Units[unit]}";
    }

    /// <summary>Logs a line with the memory of the whole program and that of the emoji.</summary>
    public static string MemoryReport()
    {
        string report = Describe();
        Log.Info(report);
        return report;
    }

    private static string Describe()
        => $"<color=red>heap: {FormatBytes(GC.GetTotalMemory(forceFullCollection: false))}, emoji: {FormatBytes(Tracked.Value)}</color>\n";

    /// <summary>Keeps the report on the screen.</summary>
    public sealed class Label : ScriptComponent
    {
        private const float Left = 10f, Top = 10f, Width = 400f, Height = 30f;

        public override void OnGui() => ImmediateGui.Label(new(Left, Top, Width, Height), Describe());
    }
}
