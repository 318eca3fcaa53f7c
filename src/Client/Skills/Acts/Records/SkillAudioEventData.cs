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

    /// <summary>1: the same everywhere; 2: from where the performer stands.</summary>
    public int SoundSpace = 2;

    public bool FlagB;
}
