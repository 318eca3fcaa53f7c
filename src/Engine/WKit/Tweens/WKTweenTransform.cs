namespace Engine.WKit.Tweens;

/// <summary>Takes an object from the place of one object to that of another: position, rotation and scale.</summary>
[ForScripts]
public sealed class WKTweenTransform : WKTweener
{
    /// <summary>Objects that may move on the way; none for a place that the tween has noted.</summary>
    public Transform? from, to;

    private Pose? _start, _end;

    private Pose Here => new(Transform.Position, Transform.Rotation, Transform.LocalScale);

    /// <summary>Starts from where the object stands. Without duration the end is reached at once.</summary>
    public static WKTweenTransform? Begin(GameObject target, float duration, Transform? to)
    {
        if (Begin<WKTweenTransform>(target, duration) is not { } tween)
            return null;
        tween.SetStartToCurrentValue();
        tween.to = to;
        tween.SkipEmptyRun();
        return tween;
    }

    public override void OnUpdate(float factor, bool isFinished)
    {
        Pose start = PoseOf(from, ref _start), end = PoseOf(to, ref _end);
        Transform.Position = Vector3.Lerp(start.Position, end.Position, factor);
        Transform.Rotation = Rotations.Slerp(start.Rotation, end.Rotation, factor);
        Transform.LocalScale = Vector3.Lerp(start.Scale, end.Scale, factor);
    }

    public override void SetStartToCurrentValue() => (from, _start) = (null, Here);

    public override void SetEndToCurrentValue() => (to, _end) = (null, Here);

    private Pose PoseOf(Transform? mark, ref Pose? noted)
        => mark.Exists() ? new(mark.Position, mark.Rotation, mark.LocalScale) : noted ??= Here;

    private readonly record struct Pose(Vector3 Position, Quaternion Rotation, Vector3 Scale);
}
