namespace Engine.Rendering.Lighting;

/// <summary>How fog thickens with distance.</summary>
public enum FogMode
{
    /// <summary>Evenly between a start and an end.</summary>
    Linear = 1,
    Exponential = 2,

    /// <summary>Stays clear near the camera for longer.</summary>
    ExponentialSquared = 3,
}
