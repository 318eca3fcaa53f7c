namespace Client.Drama.Events;

/// <summary>What kind of sound a drama plays.</summary>
public enum SoundEventType
{
    Effect,
    Music,
    Voice,
}
