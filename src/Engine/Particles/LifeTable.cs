namespace Engine.Particles;

/// <summary>Values over a particle's life, worked out once, since thousands of particles ask for them every frame.</summary>
internal static class LifeTable
{
    private const int Steps = 32;

    /// <summary>None for a missing curve: the value is 1 all the time.</summary>
    public static float[]? Of(AnimationCurve? curve)
        => curve is null || curve.Length == 0 ? null : [.. Enumerable.Range(0, Steps + 1).Select(step => curve.Evaluate((float)step / Steps))];

    public static Vector4[]? Of(List<ColorKey> keys)
    {
        if (keys.Count == 0)
            return null;
        ColorKey[] sorted = [.. keys.OrderBy(key => key.Time)];
        return [.. Enumerable.Range(0, Steps + 1).Select(step => (Vector4)ColorAt(sorted, (float)step / Steps))];
    }

    public static float At(float[]? table, float life)
    {
        if (table is null)
            return 1f;
        float place = Math.Clamp(life, 0f, 1f) * Steps;
        int index = Math.Min((int)place, Steps - 1);
        return table[index] + (table[index + 1] - table[index]) * (place - index);
    }

    public static Vector4 At(Vector4[]? table, float life)
        => table is null ? Vector4.One : table[(int)(Math.Clamp(life, 0f, 1f) * Steps + 0.5f)];

    private static Color ColorAt(ColorKey[] keys, float time)
    {
        int next = Array.FindIndex(keys, key => key.Time >= time);
        if (next <= 0)
            return next < 0 ? keys[^1].Color : keys[0].Color;
        return Color.Lerp(keys[next - 1].Color, keys[next].Color, Scalar.InverseLerp(keys[next - 1].Time, keys[next].Time, time));
    }
}
