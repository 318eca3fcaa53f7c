namespace Client.Sounds;

/// <summary>How loud story scenes are.</summary>
public sealed class StaticAttributes : Component
{
    public static float MusicVolume { get => Running.MusicVolume; set => Running.MusicVolume = value; }

    public static float SoundVolume { get => Running.SoundVolume; set => Running.SoundVolume = value; }

    private static State Running => World.Current.System<State>();

    public static void LogValue() => Log.Info($"系统声音数值：{MusicVolume} ...  音效数值：{SoundVolume}");

    private sealed class State : WorldSystem
    {
        public float MusicVolume = 1f;
        public float SoundVolume = 1f;
    }
}
