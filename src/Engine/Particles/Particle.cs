namespace Engine.Particles;

internal struct Particle
{
    public Vector3 Position;
    public float Age;
    public Vector3 Velocity;
    public float Lifetime;
    public Vector4 Color;
    public float Size;
    public float Rotation; // degrees
    public float Spin; // degrees a second

    /// <summary>From 0 at birth to 1 at the end.</summary>
    public readonly float Life => Age / Lifetime;
}
