namespace Engine.Particles;

/// <summary>How a particle is drawn.</summary>
public enum ParticleView
{
    /// <summary>A picture that faces the camera.</summary>
    Billboard,

    /// <summary>A picture drawn out along its flight, as sparks and rain are.</summary>
    Stretched,

    /// <summary>A small model.</summary>
    Mesh,
}
