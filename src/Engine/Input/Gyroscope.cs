namespace Engine.Input;

/// <summary>The sensor for turning the device. Desktop computers have none.</summary>
[ForScripts]
public sealed class Gyroscope
{
    private Vector3 _last;
    private Vector3 _turned; // in this frame
    private float _seconds;

    /// <summary>Whether there is one: it has sent a reading.</summary>
    public bool IsSupported { get; private set; }

    public bool Enabled { get; set; }

    /// <summary>Angular velocity: radians a second about each axis, the mean of the frame; zero while switched off.</summary>
    public Vector3 RotationRate => !Enabled ? Vector3.Zero : _seconds > 0f ? _turned / _seconds : _last;

    internal void BeginFrame() => (_turned, _seconds) = (Vector3.Zero, 0f);

    internal void Read(Vector3 rate, float seconds)
    {
        IsSupported = true;
        _last = rate;
        _turned += rate * seconds;
        _seconds += seconds;
    }
}
