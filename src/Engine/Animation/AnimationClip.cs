namespace Engine.Animation;

/// <summary>Keyframes of bones, of components' values, of anything with numbers.</summary>
[ForScripts]
public sealed class AnimationClip : EngineObject
{
    /// <summary>In seconds.</summary>
    public float Length { get; init; }

    public WrapMode WrapMode { get; set; }

    public IReadOnlyList<ClipTrack> Tracks { get; init; } = [];

    /// <summary>In the order of their times.</summary>
    public IReadOnlyList<ClipEvent> Events { get; init; } = [];
}
