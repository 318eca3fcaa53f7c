namespace Engine.Animation;

/// <summary>How a playing clip goes together with those on lower layers.</summary>
public enum ClipBlend
{
    /// <summary>Takes their place, as far as its weight reaches.</summary>
    Blend = 0,

    /// <summary>Adds its own movement to theirs.</summary>
    Additive = 1,
}
