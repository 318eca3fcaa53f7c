namespace Engine.Rigs;

/// <summary>What a virtual camera asks of the real one.</summary>
public sealed class CameraLens
{
    /// <summary>Degrees, vertical.</summary>
    public float FieldOfView = 45f;

    public float NearPlane = 0.3f;

    public float FarPlane = 1000f;
}
