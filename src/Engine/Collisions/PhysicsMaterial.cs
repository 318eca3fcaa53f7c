namespace Engine.Collisions;

/// <summary>Friction and bounciness of a surface.</summary>
[ForScripts]
public sealed class PhysicsMaterial : EngineObject
{
    internal const float UsualFriction = 0.6f;

    /// <summary>0 slides like ice, 1 holds fast.</summary>
    public float Friction { get; set => field = Scalar.Clamp01(value); } = UsualFriction;

    /// <summary>0 lands dead, 1 bounces back without loss.</summary>
    public float Bounciness { get; set => field = Scalar.Clamp01(value); }
}
