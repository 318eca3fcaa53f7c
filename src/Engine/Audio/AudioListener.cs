namespace Engine.Audio;

/// <summary>The ears of the player, usually on the camera. Without one, only two-dimensional sounds are heard.</summary>
[ForScripts]
public sealed class AudioListener : Behaviour, IListed<AudioListener>
{
    /// <summary>How loud everything is, from 0 to 1.</summary>
    public static float Volume
    {
        get => World.Current.System<AudioSystem>().Volume;
        set => World.Current.System<AudioSystem>().Volume = Scalar.Clamp01(value);
    }
}
