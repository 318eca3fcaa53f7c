namespace Engine.WKit.Tweens;

/// <summary>A tween between two values of the kind that it changes.</summary>
/// <param name="usual">Both of them, until something else is set.</param>
public abstract class WKTween<T>(T usual = default) : WKTweener where T : struct
{
    public T from = usual, to = usual;

    /// <summary>The value as it is now.</summary>
    public abstract T value { get; set; }

    public override void SetStartToCurrentValue() => from = value;

    public override void SetEndToCurrentValue() => to = value;

    /// <summary>Starts a tween from the value as it is now. Without duration the end is reached at once.</summary>
    protected static TTween? Begin<TTween>(GameObject target, float duration, T end) where TTween : WKTween<T>
    {
        if (Begin<TTween>(target, duration) is not { } tween)
            return null;
        tween.StartTowards(end);
        return tween;
    }

    /// <summary>Goes from the value as it is now to another, at once without duration.</summary>
    protected void StartTowards(T end)
    {
        from = value;
        to = end;
        SkipEmptyRun();
    }
}
