namespace Engine.Particles;

/// <summary>Where particles come from, and which way they start.</summary>
public enum EmitterKind
{
    /// <summary>From a disc along z, spreading by the angle.</summary>
    Cone,

    /// <summary>From a ball, away from its middle.</summary>
    Sphere,

    /// <summary>From the half of a ball that lies towards z.</summary>
    Hemisphere,

    /// <summary>From a box, all along z.</summary>
    Box,

    /// <summary>From a ring around z, away from its middle.</summary>
    Circle,
}
