namespace Engine.WKit.Tweens;

/// <summary>A tween of one number of another component of its object.</summary>
public abstract class WKNumberTween<TTarget>(float usual, Func<TTarget, float> read, Action<TTarget, float> write) : WKTween<float>(usual)
    where TTarget : Component
{
    /// <summary>0 while the object has no such component.</summary>
    public sealed override float value
    {
        get => Target is { } target ? read(target) : 0f;
        set
        {
            if (Target is { } target)
                write(target, value);
        }
    }

    private TTarget? Target => field.Exists() ? field : field = GetComponent<TTarget>();

    public override void OnUpdate(float factor, bool isFinished) => value = float.Lerp(from, to, factor);
}
