namespace Engine.WKit.Tweens;

/// <summary>A tween of one number of another component of its object.</summary>
public abstract class WKNumberTween<TTarget> : WKTween<float> where TTarget : Component
{
    private TTarget? _target;

    /// <summary>0 while the object has no such component.</summary>
    public sealed override float value
    {
        get => Target() is { } target ? Read(target) : 0f;
        set
        {
            if (Target() is { } target)
                Write(target, value);
        }
    }

    public override void OnUpdate(float factor, bool isFinished) => value = float.Lerp(from, to, factor);

    protected abstract float Read(TTarget target);

    protected abstract void Write(TTarget target, float number);

    private TTarget? Target() => _target.Exists() ? _target : _target = GetComponent<TTarget>();
}
