/*
 * Holds settings for one sound; it overrides nothing of its base.
 */
namespace Client.Drama.Events;

/// <summary>Plays a sound.</summary>
public sealed class CGLuaEventSound : CGLuaEvent
{
    public SoundEventType soundType;
    public string sound = "";
    public int soundId;
}
