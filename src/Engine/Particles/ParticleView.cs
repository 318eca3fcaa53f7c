namespace Engine.Particles;

/// <summary>How a particle is drawn.</summary>
public enum ParticleView
{
    /// <summary>A billboard: faces the camera.</summary>
    Billboard,

    /// <summary>A billboard stretched along its velocity, as sparks and rain are.</summary>
    Stretched,

    /// <summary>A small model.</summary>
    Mesh,
}
