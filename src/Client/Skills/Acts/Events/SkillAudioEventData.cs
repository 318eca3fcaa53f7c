namespace Client.Skills.Acts.Events;

/// <summary>A sound of the performer.</summary>
public sealed class SkillAudioEventData : SkillPerformEventData
{
    public string AudioName = "";

    /// <summary>Seconds.</summary>
    public float FadeIn;

    /// <summary>Seconds.</summary>
    public float FadeOut;

    public float Volume = 1f;

    /// <summary>A <see cref="Events.SoundSpace"/>.</summary>
    public int SoundSpace = (int)Events.SoundSpace.Positional;

    public bool FlagB;
}
