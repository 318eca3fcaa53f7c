/*
 * Static properties read and write two volumes kept per world, and LogValue writes their current
 * values to the log.
 */
namespace Client.Sounds;

/// <summary>How loud story scenes are.</summary>
public sealed class StaticAttributes : Component
{
    /// <summary>
    /// Each volume is 1 until it is set.
    /// </summary>
    private static readonly PerWorld<float> Music = new(static () => 1f), Sound = new(static () => 1f);

    public static float MusicVolume { get => Music.Value; set => Music.Value = value; }

    public static float SoundVolume { get => Sound.Value; set => Sound.Value = value; }

    public static void LogValue() => Log.Info($"系统声音数值：{MusicVolume} ...  音效数值：{SoundVolume}");
}
