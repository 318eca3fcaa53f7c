namespace Engine.Rigs;

/// <summary>How the picture goes from one view to the next.</summary>
public enum BlendStyle
{
    /// <summary>At once.</summary>
    Cut = 0,

    /// <summary>Evenly.</summary>
    Linear = 1,

    /// <summary>On with the movement that the picture has, and gently into the next.</summary>
    Smooth = 2,
}
