/*
 * Adds up the gyroscope's turning rate into two bounded angles and eases the local rotation of
 * tager towards them each frame. Limits and gain come from setUp, assigned directly or filled
 * through SetGyroscopeParam. Until setUp and tager both exist, frames change nothing.
 */
using Client.Input;
using Engine.Input;

namespace Client.Cameras.Shakes;

/// <summary>Tilts an object a little as the player turns the device.</summary>
[ForScripts]
public sealed class ShakeTarget : ScriptComponent
{
    private float _pitch;
    private float _yaw;

    /// <summary>Kept for the scripts, like <see cref="motionAxial2"/>, <see cref="motionMode"/> and <see cref="ReversePosition"/>.</summary>
    public int motionAxial1 = 4;

    public int motionAxial2 = 3;

    public int motionMode = 2;

    public SetUp? setUp;

    /// <summary>The object that is tilted.</summary>
    public GameObject? tager;

    public Vector3 ReversePosition = Vector3.One;

    public override void OnStart() => TouchInput.gyro.Enabled = true;

    public void SetParam(float sensitivity, float maxturnSpeed, float maxTilt)
    {
        setUp ??= new();
        (setUp.sensitivity, setUp.maxturnSpeed, setUp.maxTilt) = (sensitivity, maxturnSpeed, maxTilt);
    }

    public void SetGyroscopeParam(float maxMove_X, float maxMove_Y, float sensitivityNew, float resetTimer, float resetSensitity)
    {
        Log.Info(FormattableString.Invariant($"SetGyroscopeParam{maxMove_X}{maxMove_Y}"));
        setUp ??= new();
        (setUp.maxMove_X, setUp.maxMove_Y, setUp.sensitivityNew) = (maxMove_X, maxMove_Y, sensitivityNew);
        (setUp.resetTimer, setUp.resetSensitity) = (resetTimer, resetSensitity);
    }

    public override void OnFrame()
    {
        Gyroscope gyroscope = TouchInput.gyro;
        if (!tager.Exists() || setUp is null || !gyroscope.IsSupported)
            return;
        // Both gain and blend fraction: 0.02 s at sensitivityNew 10 gives 0.2, so a rate of 1
        // shifts an angle by 0.2.
        float speed = Clock.FrameTime * setUp.sensitivityNew;
        // Math.Clamp throws if its lower bound exceeds the upper, so a limit of -4 must become 4
        // first.
        float mostPitch = MathF.Abs(setUp.maxMove_X), mostYaw = MathF.Abs(setUp.maxMove_Y);
        _pitch = Math.Clamp(_pitch - gyroscope.RotationRate.X * speed, -mostPitch, mostPitch);
        _yaw = Math.Clamp(_yaw + gyroscope.RotationRate.Y * speed, -mostYaw, mostYaw);
        Transform target = tager.Transform;
        // The goal is absolute within the parent, so any other local rotation, roll included, is
        // eased away.
        target.LocalRotation = Rotations.Lerp(target.LocalRotation, Rotations.FromEuler(_pitch, _yaw, 0f), speed);
    }
}
