namespace Engine.Particles;

/// <summary>A curve over a particle's life as a lookup table, since thousands of particles sample it every frame.</summary>
internal static class LifeTable
{
    private const int Steps = 32;

    /// <summary>Works out a table anew, in its old place: an effect that is played often makes no garbage.</summary>
    /// <remarks>No table for a missing curve: the value is 1 all the time.</remarks>
    public static void Update(ref float[]? table, AnimationCurve? curve)
    {
        if (curve is null || curve.Length == 0)
        {
            table = null;
            return;
        }
        table ??= new float[Steps + 1];
        for (int step = 0; step <= Steps; step++)
            table[step] = curve.Evaluate((float)step / Steps);
    }

    /// <inheritdoc cref="Update(ref float[], AnimationCurve)"/>
    public static void Update(ref Vector4[]? table, List<ColorKey> keys)
    {
        if (keys.Count == 0)
        {
            table = null;
            return;
        }
        table ??= new Vector4[Steps + 1];
        for (int step = 0; step <= Steps; step++)
            table[step] = (Vector4)ColorAt(keys, (float)step / Steps);
    }

    public static float At(float[]? table, float life)
    {
        if (table is null)
            return 1f;
        float step = Math.Clamp(life, 0f, 1f) * Steps;
        int index = Math.Min((int)step, Steps - 1);
        return table[index] + (table[index + 1] - table[index]) * (step - index);
    }

    public static Vector4 At(Vector4[]? table, float life)
        => table is null ? Vector4.One : table[(int)(Math.Clamp(life, 0f, 1f) * Steps + 0.5f)];

    /// <param name="keys">In any order.</param>
    /// <param name="time">From 0 to 1.</param>
    private static Color ColorAt(List<ColorKey> keys, float time)
    {
        ColorKey? before = null, after = null;
        foreach (ColorKey key in keys)
        {
            if (key.Time < time)
                before = key.Time < before?.Time ? before : key;
            else
                after = key.Time >= after?.Time ? after : key;
        }
        if (before is not { } from || after is not { } to)
            return (before ?? after)!.Value.Color;
        return Color.Lerp(from.Color, to.Color, Scalar.InverseLerp(from.Time, to.Time, time));
    }
}
