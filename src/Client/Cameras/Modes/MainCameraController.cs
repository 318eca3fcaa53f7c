using Client.Cameras.Shakes;
using Client.Input;
using Client.UI;
using Engine.Collisions;

namespace Client.Cameras.Modes;

/// <summary>The ordinary camera of the game: goes round its target at a yaw, a pitch and a distance.</summary>
/// <remarks>
/// Yaw runs from the x axis towards the z axis, pitch up from the ground; both in degrees. Yaw is never wrapped, so the
/// camera always turns the way that was asked for.
/// </remarks>
[ForScripts]
public sealed class MainCameraController : CameraCtrlBased
{
    /// <summary>Steeper and the camera would tip over.</summary>
    private const float SteepestPitch = 89f;

    /// <summary>A target that looks into the camera more directly than this doesn't spin it round.</summary>
    private const float LargestTurn = 165f;

    /// <summary>Degrees by which the goal of the turn behind the target is ahead at most, so that nobody gets dizzy.</summary>
    private const float LargestLead = 5f;

    /// <summary>Seconds. The lead is that of a usual frame, also in longer ones: those take more of it as it is.</summary>
    private const float UsualFrame = 1f / 60f;

    /// <summary>Aims below the camera, so that it rests above the ground and not in it.</summary>
    private static readonly Vector3 CollisionProbeOffset = new(0f, -1f, 0f);

    /// <summary>Seconds that the camera looks ahead on the player's way: it comes nearer before a wall gets between.</summary>
    private const float Foresight = 0.4f;

    /// <summary>Seconds until the camera has come nearer, and until it is back, for a <see cref="zoomSpeed"/> of 1.</summary>
    private const float TimeToDuck = 1.2f, TimeToRise = 3f;

    /// <summary>Seconds from rest to the full speed of the turn behind the target.</summary>
    private const float TimeToTurn = 0.4f;

    private Vector3 _followPosition;
    private Vector3? _followedPosition;
    private Vector3 _currentTargetOffset;
    private Vector3 _lastTargetPosition;
    private Vector3 _desiredPosition;
    private Vector3? _obstacle;
    private float _targetYaw; // also changes while the yaw is locked: that only keeps out the player's and the scripts' wishes

    /// <summary>Degrees by which the goal of the turn behind the target is ahead. It changes gently when the target turns sharply.</summary>
    private float _lead;

    /// <summary>The distance that the camera has, or would have if nothing were in the way.</summary>
    private float _freeDistance = 0.5f;

    /// <summary>By how much walls have brought it nearer, and how quickly that changes.</summary>
    private float _ducked, _duckSpeed;

    /// <summary>How far an obstacle keeps it from where it wants to be, and how quickly that changes.</summary>
    private Vector3 _held, _holdSpeed;

    public override bool enable { get; set; } = true;

    public Transform? target { get; set; }

    /// <summary>From the target's feet to the point that the camera looks at.</summary>
    public Vector3 targetOffset { get; set; } = new(0f, 1.5f, 0f);

    /// <summary>Turns slowly behind a target that moves.</summary>
    public bool autoRotate { get; set; } = true;

    /// <summary>Whether the player fights; the camera then keeps its direction.</summary>
    public bool playerFightStatus { get; set; }

    /// <summary>The stick that steers the player.</summary>
    public VirtualJoystick? joystick => GUIRoot.FindJoystick();

    /// <inheritdoc cref="MainCamera.cameraShaker"/>
    public VXCameraShake? cameraShaker { get => MainCamera.Instance.cameraShaker; set => MainCamera.Instance.cameraShaker = value; }

    /// <inheritdoc cref="MainCamera.cameraPush"/>
    public VXCameraPush? cameraPush { get => MainCamera.Instance.cameraPush; set => MainCamera.Instance.cameraPush = value; }

    /// <inheritdoc cref="MainCamera.cameraQuake"/>
    [NotForScripts]
    public VXCameraQuake? cameraQuake { set => MainCamera.Instance.cameraQuake = value; }

    public bool lockYaw { get; set; }

    public bool lockPitch { get; set; }

    /// <summary>Keeps the distance even where something stands in the way.</summary>
    public bool lockZoom { get; set; }

    public bool enableDrag { get; set; } = true;

    public float followSpeed { get; set; } = 5f;

    public float followAutoRotYawSpeed { get; set; } = 2.5f;

    public float zoomSpeed { get; set; } = 6f;

    public float rotateSpeed { get; set; } = 10f;

    /// <summary>The layers that the camera stays in front of.</summary>
    public int raycastLayer { get; set; }

    /// <summary>The layers that stop the camera sideways.</summary>
    public int raycastLayer2 { get; set; }

    public float yawDegree { get; private set; }

    public float pitchDegree { get; private set; }

    public float distance => _freeDistance - _ducked;

    public float minPitch
    {
        get;
        set => field = MathF.Min(Math.Clamp(value, -SteepestPitch, SteepestPitch), maxPitch);
    } = -10f;

    public float maxPitch
    {
        get;
        set => field = MathF.Max(Math.Clamp(value, -SteepestPitch, SteepestPitch), minPitch);
    } = 75f;

    public float maxFollowDistance
    {
        get;
        set
        {
            field = MathF.Max(MathF.Max(0f, value), minFollowistance);
            defaultFollowDistance = MathF.Min(defaultFollowDistance, field);
        }
    } = 10f;

    public float minFollowistance
    {
        get;
        set
        {
            field = MathF.Min(MathF.Max(0f, value), maxFollowDistance);
            defaultFollowDistance = MathF.Max(defaultFollowDistance, field);
        }
    } = 2f;

    /// <summary>The distance when nothing is in the way.</summary>
    public float defaultFollowDistance
    {
        get;
        set => field = MathF.Max(MathF.Min(MathF.Max(0f, value), maxFollowDistance), minFollowistance);
    } = 6f;

    public float targetYaw { get => _targetYaw; set => _targetYaw = lockYaw ? _targetYaw : value; }

    public float targetPitch
    {
        get;
        set
        {
            if (!lockPitch)
                field = MathF.Max(MathF.Min(Math.Clamp(value, -SteepestPitch, SteepestPitch), maxPitch), minPitch);
        }
    }

    private static float Speed => MainCamera.Instance.speed;

    /// <summary>The yaw of a direction, above 0 up to 360; 180 for one that points straight up or down.</summary>
    public static float GetDegree(Vector3 direction)
    {
        Vector3 flat = direction.Flat().Normalized();
        float angle = MathF.Atan2(flat.Z, flat.X) * Scalar.RadiansToDegrees;
        return flat.IsZero() ? 180f : angle > 0f ? angle : angle + 360f;
    }

    public static float CalPitch(Vector3 direction) => 90f - VectorMath.Angle(direction, Axis.Up);

    public float GetNormalDegree(float angle) => (angle % 360f + 360f) % 360f;

    /// <summary>The shortest turn from one yaw to another.</summary>
    public float GetDeltaDegRotTo(float from, float to)
    {
        float turn = GetNormalDegree(to) - GetNormalDegree(from);
        return turn > 180f ? turn - 360f : turn < -180f ? turn + 360f : turn;
    }

    public override void OnSetTouchDeltaX(float delta) => targetYaw -= delta;

    public override void OnSetTouchDeltaY(float delta) => targetPitch -= delta;

    /// <summary>Turns to a yaw and a pitch the short way round.</summary>
    public void RotateTo(float yaw, float pitch)
    {
        targetYaw = yawDegree + GetDeltaDegRotTo(yawDegree, yaw);
        targetPitch = pitchDegree + GetDeltaDegRotTo(pitchDegree, pitch);
        NoteTargetPosition();
    }

    public void FollowDirection(Vector3 direction, float pitch) => RotateTo(GetDegree(direction), pitch);

    /// <summary>Goes in front of the target and looks back at it.</summary>
    public void FollowTargetForward(float pitch) => FollowTargetSide(Axis.Forward, pitch);

    public void FollowTargetBackward(float pitch) => FollowTargetSide(-Axis.Forward, pitch);

    public void FollowTargetLeft(float pitch) => FollowTargetSide(-Axis.Right, pitch);

    public void FollowTargetRight(float pitch) => FollowTargetSide(Axis.Right, pitch);

    /// <summary>Ends a turn where it is.</summary>
    public void StopYawLerp()
    {
        if (!target.Exists())
            return;
        NoteTargetPosition();
        _targetYaw = yawDegree;
    }

    /// <remarks>A huge step brings everything that glides to its goal; the second one knows what stands in the way there.</remarks>
    public override void ForcePosition()
    {
        NoteTargetPosition();
        OnLateTick(1000f, Vector3.Zero);
        OnLateTick(1000f, Vector3.Zero);
    }

    /// <summary>How far back the camera can stand from a pivot before something is in the way.</summary>
    public float CalDisAfterCollision(Vector3 cameraPosition, Vector3 pivotBase, bool skip)
    {
        Vector3 pivot = pivotBase + _currentTargetOffset;
        return !skip && Cast(pivot, cameraPosition + CollisionProbeOffset, maxFollowDistance, raycastLayer, out RayHit hit)
            ? hit.Distance
            : maxFollowDistance;
    }

    public override void OnLateTick(float seconds, Vector3 shakeOffset)
    {
        if (!enable || !transform.Exists() || !target.Exists())
            return;
        if (autoRotate && MainCameraTouchCtl.instance is not { isDrag: true } && !playerFightStatus)
            TurnBehindTarget(target);
        else
            _lead = 0f;

        float speed = Speed;
        Vector3 before = _followPosition;
        Follow(target.Position, speed * followSpeed * seconds);
        _currentTargetOffset = VectorMath.Lerp(_currentTargetOffset, targetOffset, seconds * 6f * speed);
        Vector3 pivot = _followPosition + _currentTargetOffset;
        _freeDistance = Scalar.LerpClamped(_freeDistance, defaultFollowDistance, speed * zoomSpeed * seconds);
        Duck(pivot, seconds > 0f ? (_followPosition - before) / seconds : Vector3.Zero, speed * seconds);
        pitchDegree = Scalar.LerpClamped(pitchDegree, targetPitch, speed * rotateSpeed * seconds);
        yawDegree = Scalar.LerpClamped(yawDegree, targetYaw, speed * rotateSpeed * seconds);

        _desiredPosition = pivot + VectorMath.DirectionOf(yawDegree, pitchDegree) * distance;
        Vector3 held = _obstacle is { } obstacle ? HoldBefore(obstacle, pivot) - _desiredPosition : Vector3.Zero;
        _held = VectorMath.SmoothDamp(_held, held, ref _holdSpeed, TimeToDuck / zoomSpeed, speed * seconds);
        Vector3 position = _desiredPosition + _held;

        transform.Position = position;
        Vector3 shake = transform.TransformPoint(shakeOffset) - position;
        transform.Position = position + shake;
        transform.LookAt(pivot + shake);
    }

    /// <remarks>
    /// Goes to where the target was in the last frame, or from there on as far as a long frame lets it. That way a runner
    /// stays at one distance ahead, however long the frames take; otherwise he would tremble in the picture.
    /// </remarks>
    private void Follow(Vector3 position, float fraction)
    {
        Vector3 goal = VectorMath.Lerp(_followedPosition ?? position, position, fraction > 1f ? 1f - 1f / fraction : 0f);
        _followedPosition = position;
        _followPosition = VectorMath.Lerp(_followPosition, goal, fraction);
    }

    /// <remarks>A larger turn that somebody has asked for comes first, or whoever runs would never see it.</remarks>
    private void TurnBehindTarget(Transform target)
    {
        if (MathF.Abs(targetYaw - yawDegree) > 2f * LargestLead)
            return;
        Vector3 targetForward = target.Rotation.Rotate(Axis.Forward);
        Vector3 rigForward = transform.Rotation.Rotate(Axis.Forward);
        if (VectorMath.Angle(targetForward.Flat(), rigForward.Flat()) >= LargestTurn
            || Vector3.DistanceSquared(target.Position, _lastTargetPosition) <= 0.0001f)
        {
            _lead = 0f;
            return;
        }
        float lead = GetDeltaDegRotTo(yawDegree, GetDegree(-targetForward)) * UsualFrame * followAutoRotYawSpeed;
        _lead = Scalar.MoveTowards(_lead, Math.Clamp(lead, -LargestLead, LargestLead), LargestLead * Clock.FrameTime / TimeToTurn);
        _targetYaw = yawDegree + _lead;
        NoteTargetPosition();
    }

    /// <summary>Comes nearer for what is in the way, or will be soon, and goes back slowly.</summary>
    private void Duck(Vector3 pivot, Vector3 velocity, float seconds)
    {
        float goal = lockZoom ? 0f : MathF.Max(0f, _freeDistance - Room(pivot, velocity));
        float time = (goal > _ducked ? TimeToDuck : TimeToRise) / MathF.Max(zoomSpeed, 0.01f);
        _ducked = Scalar.SmoothDamp(_ducked, goal, ref _duckSpeed, time, seconds);
    }

    /// <summary>The distance that what is in the way leaves to the camera; endless when nothing is.</summary>
    private float Room(Vector3 pivot, Vector3 velocity)
    {
        _obstacle = Cast(pivot, _desiredPosition, defaultFollowDistance, raycastLayer2, out RayHit obstacle)
            ? obstacle.Point
            : null;
        Vector3 displacement = velocity * Foresight;
        if (Cast(pivot, pivot + displacement, displacement.Length(), raycastLayer, out RayHit wall))
            displacement *= 0.9f * wall.Distance / displacement.Length(); // he won't get through
        float room = MathF.Min(RoomBehind(pivot, yawDegree, pitchDegree), RoomBehind(pivot + displacement, targetYaw, targetPitch));
        return MathF.Max(room, minFollowistance);
    }

    /// <remarks>
    /// Looks towards where the camera would stand if nothing were in the way. From where it has ducked, the offset would point it
    /// at the ground, and it would never get back.
    /// </remarks>
    private float RoomBehind(Vector3 pivot, float yaw, float pitch)
    {
        Vector3 goal = pivot + VectorMath.DirectionOf(yaw, pitch) * defaultFollowDistance;
        return Cast(pivot, goal + CollisionProbeOffset, defaultFollowDistance, raycastLayer, out RayHit hit) ? hit.Distance : float.PositiveInfinity;
    }

    /// <summary>Stops beside an obstacle and keeps the height, but never comes too near to the target's head.</summary>
    private Vector3 HoldBefore(Vector3 obstacle, Vector3 pivot)
    {
        float aside = (obstacle - pivot).Flat().Length();
        float least = MathF.Sqrt(MathF.Max(0f, minFollowistance * minFollowistance - aside * aside));
        return obstacle with { Y = MathF.Max(_desiredPosition.Y, pivot.Y + least) };
    }

    private static bool Cast(Vector3 from, Vector3 towards, float length, int layers, out RayHit hit)
    {
        hit = default;
        return layers != 0 && !(towards - from).IsZero()
            && Physics.RayCast(new Ray(from, towards - from), out hit, length, layers);
    }

    private void FollowTargetSide(Vector3 side, float pitch)
    {
        if (target.Exists())
            FollowDirection(target.Rotation.Rotate(side), pitch);
    }

    private void NoteTargetPosition()
    {
        if (target.Exists())
            _lastTargetPosition = target.Position;
    }
}
