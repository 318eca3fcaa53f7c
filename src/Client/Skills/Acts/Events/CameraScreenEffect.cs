namespace Client.Skills.Acts.Events;

/// <summary>What an act does to the whole picture.</summary>
public enum CameraScreenEffect
{
    RadialBlur,

    /// <summary>Dark around a clear circle.</summary>
    Vignette,

    /// <summary>Dark at the edges.</summary>
    Vignette2,
}
