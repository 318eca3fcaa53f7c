/*
 * Turns a saved description into a Tween: Start picks the factory method by Kind and copies the
 * remaining settings onto the result. TweenAnimation calls it in OnCreate, so fields changed after
 * that don't reach the tween already made.
 */
namespace Engine.Tweens;

/// <summary>One tween as a file describes it.</summary>
[ForScripts]
public sealed class TweenSetting
{
    public string Id = "";
    public TweenKind Kind;

    /// <summary>What it changes; none for the object that carries the tween.</summary>
    public Transform? Target;

    public Vector3 End;
    public bool IsRelative;
    public float Seconds = 1f;
    public float Delay;
    public Ease Ease;
    public int Loops = 1;
    public LoopKind LoopKind;

    internal Tween Start(Transform owner)
    {
        Transform target = Target ?? owner;
        // Scale has no arm of its own; it and any value outside the enum end in the last one.
        Tween tween = Kind switch
        {
            TweenKind.Move => Tween.Move(target, End, Seconds),
            TweenKind.MoveLocal => Tween.MoveLocal(target, End, Seconds),
            TweenKind.Rotate => Tween.Rotate(target, End, Seconds),
            TweenKind.RotateLocal => Tween.RotateLocal(target, End, Seconds),
            TweenKind.Turn => Tween.Turn(target, End, Seconds),
            _ => Tween.Scale(target, End, Seconds),
        };
        tween.Id = Id;
        tween.IsRelative = IsRelative;
        tween.Delay = Delay;
        tween.Ease = Ease;
        tween.Loops = Loops;
        tween.LoopKind = LoopKind;
        return tween;
    }
}
