namespace Engine.Particles;

/// <summary>Particles that come all at once.</summary>
[ForScripts]
public sealed class ParticleBurst
{
    /// <summary>Seconds after the start of a cycle.</summary>
    public float Time;

    /// <summary>At least and at most how many.</summary>
    public Vector2 Count = new(30f, 30f);
}
