namespace Client.UI.Hud;

/// <summary>The base of texts that grow, stay a moment, and fade as they rise.</summary>
public abstract class RisingTexts<T> : FloatingTexts<T> where T : RisingText
{
    private static readonly Comparison<T> ByMovementStart = static (one, other) => one.MovementStart.CompareTo(other.MovementStart);

    /// <summary>The height over the seconds since a text began to rise.</summary>
    public AnimationCurve offsetCurve = new(new CurveKey(0f, 0f), new CurveKey(3f, 40f));

    /// <summary>Over the seconds since a text began to rise.</summary>
    public AnimationCurve alphaCurve = new(new CurveKey(1f, 1f), new CurveKey(3f, 0f));

    /// <summary>Over the seconds since a text came.</summary>
    public AnimationCurve scaleCurve = new(new CurveKey(0f, 0f), new CurveKey(0.25f, 1f));

    protected override bool Animate(T text, float now)
    {
        float time = now - text.MovementStart;
        text.Offset = offsetCurve.Evaluate(time);
        text.SetLook(alphaCurve.Evaluate(time), MathF.Max(scaleCurve.Evaluate(now - text.StartTime), SmallestScale));
        return time <= MathF.Max(offsetCurve.EndTime, MathF.Max(alphaCurve.EndTime, scaleCurve.EndTime));
    }

    /// <param name="stayDuration">Seconds before it rises.</param>
    protected void Begin(T text, float stayDuration)
    {
        (text.StartTime, text.StayTime, text.Offset) = (Now, stayDuration, 0f);
        Active.Add(text);
        Active.Sort(ByMovementStart);
    }
}
