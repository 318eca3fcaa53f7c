namespace Client.Cameras.Shakes;

/// <summary>Moves an object to and fro for some time.</summary>
[LateOrder(BeforeCamera)]
public abstract class TimedShake : ScriptComponent
{
    /// <summary>The place of the late calls of everything that the main camera takes its shaking from.</summary>
    internal const int BeforeCamera = -1;

    /// <summary>What is shaken; the own object when none is set.</summary>
    public Transform? camTransform;

    // Seconds that are left before it starts, and then of the shaking itself.
    private protected float _delay, _duration;

    public override void OnCreate()
    {
        camTransform = camTransform.IfExists() ?? Transform;
        Enabled = false;
    }

    public void Stop() => Enabled = false;

    /// <remarks>While time stands still, it would shake without end.</remarks>
    public override void OnLateFrame()
    {
        if (Clock.FrameTime <= 0f)
            return;
        if (_delay > 0f)
        {
            _delay -= Clock.FrameTime;
            return;
        }
        if (_duration <= 0f || !camTransform.Exists())
        {
            Stop();
            return;
        }
        _duration -= Clock.FrameTime;
        Shake(camTransform);
    }

    /// <summary>Moves the object in a frame.</summary>
    private protected abstract void Shake(Transform target);
}
