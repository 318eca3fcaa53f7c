namespace Client.Worlds.Water;

/// <summary>Arithmetic on vectors, number by number.</summary>
public static class OceanHelper
{
    public static Vector2 XY(Vector4 vector) => new(vector.X, vector.Y);

    public static Vector2 ZW(Vector4 vector) => new(vector.Z, vector.W);

    public static Vector2 XZ(Vector3 vector) => new(vector.X, vector.Z);

    public static Vector2 MulVec2(Vector2 a, Vector2 b) => a * b;

    public static Vector4 MulVec4(Vector4 a, Vector4 b) => a * b;

    public static Vector4 DivVec4(Vector4 a, Vector4 b) => a / b;

    public static Vector4 SinVec4(Vector4 vector) => Vector4.Sin(vector);

    public static Vector4 PowVec4(Vector4 value, Vector4 exponent)
        => new(MathF.Pow(value.X, exponent.X), MathF.Pow(value.Y, exponent.Y), MathF.Pow(value.Z, exponent.Z), MathF.Pow(value.W, exponent.W));

    /// <summary>How far waves have moved within their lengths. A distance that grows for days would make them stutter.</summary>
    public static Vector4 Wrap(Vector4 distances, Vector4 lengths)
        => new(Wrap(distances.X, lengths.X), Wrap(distances.Y, lengths.Y), Wrap(distances.Z, lengths.Z), Wrap(distances.W, lengths.W));

    public static float SumVec4(Vector4 vector) => Vector4.Sum(vector);

    internal static float Wrap(float distance, float length) => length > 0f && float.IsFinite(length) ? Scalar.Repeat(distance, length) : distance;
}
