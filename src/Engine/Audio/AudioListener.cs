namespace Engine.Audio;

/// <summary>The ears of the player, usually on the camera. Without one, only two-dimensional sounds are heard.</summary>
[ForScripts]
public sealed class AudioListener : Behaviour
{
    /// <summary>How loud everything is, from 0 to 1.</summary>
    public static float Volume
    {
        get => World.Current.System<AudioSystem>().Volume;
        set => World.Current.System<AudioSystem>().Volume = Scalar.Clamp01(value);
    }

    public override void OnEnable() => World.Current.System<AudioSystem>().Listeners.Add(this);

    public override void OnDisable() => World.Current.System<AudioSystem>().Listeners.Remove(this);
}
