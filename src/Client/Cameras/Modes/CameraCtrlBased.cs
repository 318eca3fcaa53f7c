namespace Client.Cameras.Modes;

/// <summary>The base of the camera modes: each moves an invisible rig, and the camera follows the active one.</summary>
public abstract class CameraCtrlBased
{
    protected CameraCtrlBased() => transform = new GameObject(GetType().Name) { SurvivesSceneLoads = true }.Transform;

    /// <summary>The rig.</summary>
    public Transform transform { get; }

    /// <summary>Degrees, vertical.</summary>
    public float fov { get; set; } = 45f;

    public float nearClip { get; set; } = 1f;

    public float farClip { get; set; } = 3000f;

    public virtual bool enable { get; set; }

    public virtual void OnSetTouchDeltaX(float delta) { }

    public virtual void OnSetTouchDeltaY(float delta) { }

    /// <summary>Puts the rig where it belongs at once.</summary>
    public virtual void ForcePosition() { }

    public virtual void OnLateTick(float seconds, Vector3 shakeOffset) { }
}
