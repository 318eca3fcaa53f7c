namespace Engine.Maths;

/// <summary>A value over time: cubic Hermite interpolation between keyframes. It stands still before the first and after the last one.</summary>
[ForScripts]
public sealed class AnimationCurve
{
    private readonly List<CurveKey> _keys = [];

    public AnimationCurve(params ReadOnlySpan<CurveKey> keys)
    {
        foreach (CurveKey key in keys)
            AddKey(key);
    }

    public IReadOnlyList<CurveKey> Keys => _keys;

    public int Length => _keys.Count;

    /// <summary>The time of the last key; 0 without keys.</summary>
    public float EndTime => _keys.Count == 0 ? 0f : _keys[^1].Time;

    /// <summary>A straight line between two points.</summary>
    public static AnimationCurve Linear(float startTime, float startValue, float endTime, float endValue)
    {
        float slope = endTime == startTime ? 0f : (endValue - startValue) / (endTime - startTime);
        return new(new CurveKey(startTime, startValue, slope, slope), new CurveKey(endTime, endValue, slope, slope));
    }

    /// <summary>A line that starts and ends gently.</summary>
    public static AnimationCurve EaseInOut(float startTime, float startValue, float endTime, float endValue)
        => new(new CurveKey(startTime, startValue), new CurveKey(endTime, endValue));

    /// <summary>Adds a key in its place by time and returns its index.</summary>
    public int AddKey(CurveKey key)
    {
        int index = _keys.Count;
        while (index > 0 && _keys[index - 1].Time > key.Time)
            index--;
        _keys.Insert(index, key);
        return index;
    }

    public AnimationCurve Copy() => new([.. _keys]);

    /// <summary>The value at a time; 0 without keys.</summary>
    public float Evaluate(float time)
    {
        int count = _keys.Count;
        if (count == 0)
            return 0f;
        if (!(time > _keys[0].Time))
            return _keys[0].Value;
        if (time >= _keys[count - 1].Time)
            return _keys[count - 1].Value;

        int low = 0, high = count - 1;
        while (high - low > 1)
        {
            int middle = (low + high) / 2;
            if (_keys[middle].Time <= time)
                low = middle;
            else
                high = middle;
        }
        return Hermite(_keys[low], _keys[high], time);
    }

    private static float Hermite(in CurveKey from, in CurveKey to, float time)
    {
        if (float.IsInfinity(from.OutTangent) || float.IsInfinity(to.InTangent)) // a step
            return from.Value;
        float span = to.Time - from.Time;
        float t = (time - from.Time) / span, t2 = t * t, t3 = t2 * t;
        return (2f * t3 - 3f * t2 + 1f) * from.Value
            + (t3 - 2f * t2 + t) * span * from.OutTangent
            + (3f * t2 - 2f * t3) * to.Value
            + (t3 - t2) * span * to.InTangent;
    }
}
