namespace Engine.Tweens;

// The ready-made tweens.
public partial class Tween
{
    /// <summary>Moves an object to a point of the world.</summary>
    public static Tween Move(Transform target, Vector3 end, float seconds)
        => new(target, () => target.Position.AsVector4(), value => target.Position = value.AsVector3(), end.AsVector4(), seconds);

    /// <summary>Moves an object within its parent.</summary>
    public static Tween MoveLocal(Transform target, Vector3 end, float seconds)
        => new(target, () => target.LocalPosition.AsVector4(), value => target.LocalPosition = value.AsVector3(), end.AsVector4(), seconds);

    public static Tween Scale(Transform target, Vector3 end, float seconds)
        => new(target, () => target.LocalScale.AsVector4(), value => target.LocalScale = value.AsVector3(), end.AsVector4(), seconds);

    public static Tween ScaleY(Transform target, float end, float seconds)
        => new(target, () => new(target.LocalScale.Y), value => target.LocalScale = target.LocalScale with { Y = value.X }, new(end), seconds);

    /// <summary>Turns an object in the world, each Euler angle by itself: from 0 to 720 it turns round twice.</summary>
    public static Tween Rotate(Transform target, Vector3 endDegrees, float seconds)
        => new(target, () => target.EulerAngles.AsVector4(), value => target.EulerAngles = value.AsVector3(), endDegrees.AsVector4(), seconds);

    /// <summary>Turns an object within its parent, each Euler angle by itself.</summary>
    public static Tween RotateLocal(Transform target, Vector3 endDegrees, float seconds)
        => new(target, () => target.LocalEulerAngles.AsVector4(), value => target.LocalEulerAngles = value.AsVector3(), endDegrees.AsVector4(), seconds);

    /// <summary>Turns an object about its own axes, by any number of degrees.</summary>
    public static Tween Turn(Transform target, Vector3 degrees, float seconds) => Turn(target, degrees, seconds, path: null);

    /// <summary>Shakes an object's place and puts it back.</summary>
    /// <param name="strength">How far it goes along each axis.</param>
    /// <param name="vibrations">Swings a second.</param>
    /// <param name="randomness">How far a swing may leave the line of the last one, in degrees.</param>
    /// <param name="fadesOut">Whether the swings get smaller.</param>
    public static Tween ShakePosition(Transform target, Vector3 strength, float seconds, int vibrations = 10, float randomness = 90f, bool fadesOut = true)
        => new(target, () => target.LocalPosition.AsVector4(), value => target.LocalPosition = value.AsVector3(),
            default, seconds, new Shake(strength, seconds, vibrations, randomness, fadesOut).At)
        {
            IsRelative = true,
            Ease = Ease.Linear,
        };

    /// <summary>Shakes an object's turn, in degrees about each axis, and puts it back.</summary>
    public static Tween ShakeRotation(Transform target, Vector3 strength, float seconds, int vibrations = 10, float randomness = 90f, bool fadesOut = true)
        => Turn(target, Vector3.Zero, seconds, new Shake(strength, seconds, vibrations, randomness, fadesOut).At);

    /// <summary>Jumps to a point of the world, in equal arcs.</summary>
    /// <param name="power">The height of each jump above the straight way.</param>
    /// <param name="seconds">The time for all of them.</param>
    public static TweenSequence Jump(Transform target, Vector3 end, float power, int jumps, float seconds)
    {
        int count = Math.Max(jumps, 1);
        Tween jump = new(target, () => target.Position.AsVector4(), value => target.Position = value.AsVector3(), end.AsVector4(), seconds, Arc)
        {
            Ease = Ease.Linear,
        };
        return new TweenSequence().Append(jump);

        Vector4 Arc(float time)
        {
            float jump = time * count % 1f;
            return new(0f, 4f * power * jump * (1f - jump), 0f, 0f);
        }
    }

    private static Tween Turn(Transform target, Vector3 degrees, float seconds, Func<float, Vector4>? path)
    {
        Quaternion start = default;
        return new(target, Read, value => target.LocalRotation = start * Rotations.FromEuler(value.AsVector3()), degrees.AsVector4(), seconds, path)
        {
            Ease = path is null ? Ease.Default : Ease.Linear,
        };

        Vector4 Read()
        {
            start = target.LocalRotation;
            return default;
        }
    }
}
