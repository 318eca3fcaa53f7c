namespace Engine.Input;

/// <summary>One reading of the acceleration sensor.</summary>
/// <param name="Acceleration">In units of the earth's gravity; at rest (0, -1, 0) for an upright screen.</param>
/// <param name="Seconds">Time since the reading before.</param>
[ForScripts]
public readonly record struct AccelerationSample(Vector3 Acceleration, float Seconds);
