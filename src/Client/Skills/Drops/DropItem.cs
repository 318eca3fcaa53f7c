using Client.Fx.Playing;

namespace Client.Skills.Drops;

/// <summary>One drop on its way: it bounces along the ground, rests there, and flies to whoever gets it.</summary>
/// <param name="velocity">With which it bursts out.</param>
/// <param name="restTime">Seconds on the ground.</param>
internal sealed class DropItem(GameObject target, Vector3 velocity, float restTime)
{
    private const float Gravity = -50f; // units per second squared

    /// <summary>What a bounce leaves of the speed.</summary>
    private const float Damping = 0.6f;

    /// <summary>A slower drop lies down.</summary>
    private const float LowestSpeed = 1f;

    /// <summary>The drop arrives above the feet of whoever gets it.</summary>
    private static readonly Vector3 ArrivalOffset = new(0f, 0.7f, 0f);

    private Vector3 _velocity = velocity;
    private float _sinceBounce; // seconds
    private int _bouncesLeft = 4;
    private bool _isResting;
    private float _restLeft = restTime;

    public GameObject Object => target;

    public int Id { get; init; }

    public Transform? Receiver { get; init; }

    public float GroundHeight { get; init; }

    /// <summary>What scripts are told at its arrival.</summary>
    public int Value { get; init; }

    /// <summary>Whether it was the last one of its spray to burst out.</summary>
    public bool IsLast { get; init; }

    /// <summary>Whether there is still something to move, and somebody to get it.</summary>
    public bool Exists => Object.Exists() && Receiver.Exists();

    /// <returns>False once it has rested enough.</returns>
    public bool Update(float seconds)
    {
        if (_isResting)
        {
            _restLeft -= seconds;
            return _restLeft > 0f;
        }
        Bounce(seconds);
        return true;
    }

    /// <summary>Sends the drop on its last way.</summary>
    public void FlyHome(Action<DropItem> arrived)
    {
        FlyToTarget flight = Object.AddComponent<FlyToTarget>();
        flight.RegisterOnFlyToEnd4Engine(() => arrived(this));
        flight.FlyTo(Receiver, speed: 10f, blend: 5f, power: 5f, arrivalDistance: 0.1f, ArrivalOffset);
    }

    private void Bounce(float seconds)
    {
        _sinceBounce += seconds;
        float height = (_velocity.Y + Gravity / 2f * _sinceBounce) * _sinceBounce;
        Vector3 position = Object.Transform.Position + _velocity.Flat() * seconds;
        Object.Transform.Position = position with { Y = GroundHeight + MathF.Max(height, 0f) };
        if (height > 0f)
            return;
        _velocity *= Damping;
        _sinceBounce = 0f;
        _bouncesLeft--;
        _isResting = _bouncesLeft < 1 || _velocity.LengthSquared() <= LowestSpeed * LowestSpeed;
    }
}
