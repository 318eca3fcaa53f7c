namespace Client.Sounds;

/// <summary>How loud story scenes are.</summary>
public sealed class StaticAttributes : Component
{
    public static float MusicVolume { get; set; } = 1f;

    public static float SoundVolume { get; set; } = 1f;

    public static void LogValue() => Log.Info($"系统声音数值：{MusicVolume} ...  音效数值：{SoundVolume}");
}
