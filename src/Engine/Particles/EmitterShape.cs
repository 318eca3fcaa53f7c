namespace Engine.Particles;

/// <summary>The shape that particles come from, in the emitter's own space.</summary>
[ForScripts]
public sealed class EmitterShape
{
    public EmitterKind Kind;
    public float Radius = 0.5f;

    /// <summary>How far a cone opens to each side, in degrees.</summary>
    public float Angle = 20f;

    /// <summary>Of a box.</summary>
    public Vector3 Size = Vector3.One;

    /// <summary>How much of the inside takes part: 0 only the surface, 1 everything.</summary>
    public float Thickness = 1f;

    internal void Choose(ref ParticleRandom random, out Vector3 position, out Vector3 direction)
    {
        switch (Kind)
        {
            case EmitterKind.Box:
                position = (new Vector3(random.Next(), random.Next(), random.Next()) - new Vector3(0.5f)) * Size;
                direction = Axis.Forward;
                break;
            case EmitterKind.Sphere or EmitterKind.Hemisphere:
                direction = random.NextDirection();
                if (Kind == EmitterKind.Hemisphere)
                    direction.Z = MathF.Abs(direction.Z);
                position = direction * Radius * Depth(ref random, 1f / 3f);
                break;
            default:
                (float sine, float cosine) = MathF.SinCos(random.Next() * MathF.Tau);
                Vector3 outward = new(cosine, sine, 0f);
                float share = Depth(ref random, 0.5f);
                position = outward * Radius * share;
                (float out1, float along) = MathF.SinCos(Kind == EmitterKind.Circle ? MathF.PI / 2f : Angle * Scalar.DegreesToRadians * share);
                direction = outward * out1 + Axis.Forward * along;
                break;
        }
    }

    /// <summary>How far out a place lies, so that all places are equally likely.</summary>
    private float Depth(ref ParticleRandom random, float power)
    {
        float inner = 1f - Scalar.Clamp01(Thickness);
        return MathF.Pow(float.Lerp(MathF.Pow(inner, 1f / power), 1f, random.Next()), power);
    }
}
