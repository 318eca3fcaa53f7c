namespace Client.Skills.Acts.Records;

/// <summary>A sound of the performer.</summary>
public sealed class SkillAudioEventData() : SkillPerformEventData(PerformEventKind.SkillAudioEvent)
{
    public string AudioName = "";

    /// <summary>Seconds.</summary>
    public float FadeIn;

    /// <summary>Seconds.</summary>
    public float FadeOut;

    public float Volume = 1f;

    /// <summary>A <see cref="Records.SoundSpace"/>.</summary>
    public int SoundSpace = (int)Records.SoundSpace.Positional;

    public bool FlagB;
}
