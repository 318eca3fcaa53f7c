using Client.Lua;

namespace Client.Cameras.Modes;

/// <summary>Stands behind the player on the line from the boss, so that both stay in view.</summary>
[ForScripts]
public sealed class BossCameraController : CameraCtrlBased
{
    private Vector3 _playerPoint;
    private Vector3 _lookPoint;
    private LuaFunctionRef? _onTargetDestroy;

    /// <summary>Whether the scripts still have to hear that there is no boss.</summary>
    private bool _awaitsLoss = true;

    public BossCameraController() => fov = 60f;

    /// <summary>Kept for the scripts; this view always works while it is chosen.</summary>
    public override bool enable { get; set; } = true;

    public Transform? player { get; set; }

    /// <summary>The boss.</summary>
    public Transform? target
    {
        get;
        set
        {
            _awaitsLoss |= value.Exists() && value != field;
            field = value;
        }
    }

    /// <summary>From the player back to the camera, along the ground.</summary>
    public float cam2playerDistance { get; set; } = 2f;

    /// <summary>From the boss's feet to the point that the camera looks at.</summary>
    public float targetHeightOffset { get; set; }

    /// <summary>From the player's feet to the camera.</summary>
    public float camHeightOffset { get; set; } = 2f;

    /// <summary>Keeps a function that hears once of each boss that is gone.</summary>
    public void RegisterOnTargetDestroy(LuaFunctionRef? callback) => transform.Hold(ref _onTargetDestroy, callback);

    /// <remarks>One huge step brings everything that glides to its goal.</remarks>
    public override void ForcePosition() => OnLateTick(100000f, Vector3.Zero);

    public override void OnLateTick(float seconds, Vector3 shakeOffset)
    {
        if (!target.Exists() && _awaitsLoss)
        {
            _awaitsLoss = false;
            _onTargetDestroy?.Call();
        }
        if (!player.Exists() || !target.Exists())
            return;
        _lookPoint = VectorMath.Lerp(_lookPoint, target.Position + Axis.Up * targetHeightOffset, seconds * 5f);
        _playerPoint = VectorMath.Lerp(_playerPoint, player.Position, seconds * 10f);
        Vector3 ahead = (_lookPoint - _playerPoint).Flat().Normalized();
        Vector3 shake = transform.TransformPoint(shakeOffset) - transform.Position;
        transform.Position = _playerPoint - ahead * cam2playerDistance + Axis.Up * camHeightOffset + shake;
        transform.Forward = _lookPoint + shake - transform.Position;
    }
}
