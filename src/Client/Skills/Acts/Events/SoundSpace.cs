namespace Client.Skills.Acts.Events;

/// <summary>Where a sound is heard.</summary>
public enum SoundSpace
{
    /// <summary>The same everywhere.</summary>
    Flat = 1,

    /// <summary>From where the performer stands.</summary>
    Positional = 2,
}
