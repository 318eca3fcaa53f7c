namespace Engine.Particles;

/// <summary>Repeatable numbers: an effect that is wound back looks the same again.</summary>
internal struct ParticleRandom(uint seed)
{
    private uint _state = seed * 2654435761u | 1u;

    /// <summary>From 0 up to, but not including, 1.</summary>
    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return (_state >> 8) / 16777216f;
    }

    /// <summary>Between the two numbers of a range.</summary>
    public float Within(Vector2 range) => range.X + (range.Y - range.X) * Next();

    public Vector3 NextDirection()
    {
        float z = Next() * 2f - 1f, radius = MathF.Sqrt(MathF.Max(1f - z * z, 0f));
        (float sine, float cosine) = MathF.SinCos(Next() * MathF.Tau);
        return new(cosine * radius, sine * radius, z);
    }
}
