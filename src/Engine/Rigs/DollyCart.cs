using Engine.Scene.Saving;

namespace Engine.Rigs;

/// <summary>Runs along a track from its beginning, each time that it is switched on. A <see cref="VirtualCamera"/> may ride on it.</summary>
public sealed class DollyCart : ScriptComponent
{
    public DollyTrack? Track;

    /// <summary>Metres a second.</summary>
    public float Speed;

    /// <summary>Metres from the beginning of the track.</summary>
    [NotSaved]
    public float Position;

    /// <summary>Whether there is nowhere to go on to.</summary>
    public bool IsAtEnd => !Track.Exists() || Position >= Track.Length;

    public override void OnEnable()
    {
        Position = 0f;
        Run(0f);
    }

    public override void OnFrame() => Run(Clock.FrameTime);

    private void Run(float seconds)
    {
        if (!Track.Exists())
            return;
        Position = Math.Clamp(Position + Speed * seconds, 0f, Track.Length);
        Track.Place(Transform, Position);
    }
}
