using Client.Worlds.Ground;
using Engine.Collisions;

namespace Tools.SkillPreview.Units;

/// <summary>Moves the object above the model that it sits on, over the ground and not through things. The model may stand beside it.</summary>
/// <remarks>A unit has one for the stick. Each movement of a skill is one more, which goes when the way is done.</remarks>
public sealed class SkillMove : ScriptComponent
{
    private const float EyeHeight = 1.6f;

    /// <summary>How far ahead of a step there must be room.</summary>
    private const float Reach = 0.5f;

    private static readonly int Obstacles = Layers.Mask("Default");

    private Vector3 _velocity; // metres a second
    private Vector3? _leap; // the whole way of a move that takes no time
    private float _startTime, _endTime;
    private bool _isActive;

    private Transform Holder => Transform.Parent ?? Transform;

    /// <summary>Goes to a point, or to what stands before it.</summary>
    /// <param name="delay">Seconds until it starts.</param>
    /// <param name="duration">Seconds that it takes; 0 or less: it is there at once.</param>
    public void PlaySkillMove(float delay, float duration, Vector3 end)
    {
        Vector3 displacement = end - Transform.Position;
        float length = displacement.Length();
        if (length > 0f && Physics.RayCast(Transform.Position, displacement, out RayHit hit, length, Obstacles))
            displacement *= MathF.Max(0f, hit.Distance - (duration > 0f ? 0f : Reach)) / length;
        if (duration > 0f)
            _velocity = displacement / duration;
        else
            _leap = displacement;
        (_startTime, _endTime, _isActive) = (Clock.Time + delay, Clock.Time + delay + duration, true);
    }

    /// <summary>One step at once.</summary>
    public void PlayJoystickMove(Vector3 velocity)
    {
        _velocity = velocity;
        Step(velocity * Clock.FrameTime);
    }

    /// <summary>Goes on for ever.</summary>
    public void PlayContinuedMove(Vector3 velocity)
        => (_velocity, _leap, _startTime, _endTime, _isActive) = (velocity, null, 0f, float.MaxValue, true);

    /// <remarks>A frame counts for the part of it that lies within the move, so that slow pictures don't shorten the way.</remarks>
    public override void OnFrame()
    {
        if (!_isActive || Clock.Time < _startTime)
            return;
        float begin = MathF.Max(_startTime, Clock.Time - Clock.FrameTime), end = MathF.Min(_endTime, Clock.Time);
        if (_leap is { } leap)
            Move(leap);
        else
            Step(_velocity * MathF.Max(0f, end - begin));
        if (Clock.Time >= _endTime)
            Destroy();
    }

    private void Step(Vector3 displacement)
    {
        if (!displacement.IsZero() && !Physics.RayCast(Transform.Position + displacement + EyeHeight * Axis.Up, displacement, out _, Reach, Obstacles))
            Move(displacement);
    }

    private void Move(Vector3 displacement)
    {
        Vector3 point = Holder.Position + displacement;
        Holder.Position = point with { Y = GroundProbe.GetTerrainHeight(point, 0f) };
    }
}
