namespace Client.Cameras.Shakes;

/// <summary>Makes an object tremble about its axes for some time and then puts it back.</summary>
[ForScripts]
public sealed class VXCameraQuake : TimedShake
{
    /// <summary>Degrees; the object doesn't follow a smaller turn.</summary>
    private const float SmallestTurn = 0.1f;

    private Quaternion _originRotation = Quaternion.Identity;
    private Vector3 _weights = Vector3.One;
    private float _strength = 0.7f;
    private float _decay = 0.01f;

    /// <summary>How the object stands without the trembling.</summary>
    internal Quaternion RestRotation => Enabled ? _originRotation : camTransform.Exists() ? camTransform.LocalRotation : Quaternion.Identity;

    /// <summary>The trembling alone.</summary>
    internal Quaternion Turn { get; private set; } = Quaternion.Identity;

    public override void OnEnable() => _originRotation = camTransform.Exists() ? camTransform.LocalRotation : Quaternion.Identity;

    public override void OnDisable() => Calm();

    /// <summary>Starts, unless an earlier quake lasts longer than the new one waits.</summary>
    /// <remarks>Each frame's turn builds on the one before (random walk), so the object strays further than <paramref name="strength"/>.</remarks>
    /// <param name="delay">Seconds before it starts.</param>
    /// <param name="duration">Seconds.</param>
    /// <param name="decay">What <paramref name="strength"/> loses in a second.</param>
    /// <param name="strength">Degrees that it turns by in a frame at most.</param>
    /// <param name="weightX">How much of it counts about the x axis.</param>
    /// <param name="weightY">How much of it counts about the y axis.</param>
    /// <param name="weightZ">How much of it counts about the z axis.</param>
    public void Play(float delay, float duration, float decay, float strength, float weightX, float weightY, float weightZ)
    {
        if (Enabled && _duration > 0f && _duration > delay)
            return;
        (_delay, _duration, _decay, _strength) = (delay, duration, decay, strength);
        _weights = new(weightX, weightY, weightZ);
        if (Enabled)
            Calm(); // it comes from the earlier quake and is turned still
        Enabled = true;
    }

    private protected override void Shake(Transform target)
    {
        Quaternion current = target.LocalRotation;
        Vector3 turn = _weights * _strength * new Vector3(GameRandom.Range(-1f, 1f), GameRandom.Range(-1f, 1f), GameRandom.Range(-1f, 1f));
        Quaternion next = Rotations.FromEuler(current.ToEuler() + turn);
        target.LocalRotation = Rotations.Angle(current, next) > SmallestTurn ? next : _originRotation;
        Turn = Quaternion.Inverse(_originRotation) * target.LocalRotation;

        _strength = MathF.Max(0f, _strength - _decay * Clock.FrameTime);
        if (_duration <= 0f)
            Calm();
    }

    /// <summary>Lets somebody who moves the object all the time say how it stands by now, and puts the trembling on top.</summary>
    internal void TurnFrom(Quaternion rest)
    {
        if (!camTransform.Exists())
            return;
        _originRotation = rest;
        camTransform.LocalRotation = rest * Turn;
    }

    private void Calm()
    {
        Turn = Quaternion.Identity;
        camTransform.IfExists()?.LocalRotation = _originRotation;
    }
}
