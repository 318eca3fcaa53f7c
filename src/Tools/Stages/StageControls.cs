using Client.Cameras.Modes;
using Client.Cameras.Previews;
using Client.Input;
using Engine.Input;
using Engine.Rendering.Views;
using Engine.UI;
using Engine.UI.Events;

namespace Tools.Stages;

/// <summary>What the controls of all stages have in common: a knob, a pad that turns the camera, and buttons for other scenes. The scene binds its events.</summary>
public abstract class StageControls : ScriptComponent
{
    /// <summary>How far the knob can be pulled.</summary>
    private const float Reach = 100f;

    private const float CameraSpeed = 0.1f; // degrees for each pixel

    private static readonly (KeyCode Key, Vector2 Direction)[] Keys =
    [
        (KeyCode.W, new(0f, 1f)), (KeyCode.A, new(-1f, 0f)), (KeyCode.S, new(0f, -1f)), (KeyCode.D, new(1f, 0f)),
    ];

    /// <summary>Metres a second.</summary>
    public float _speed = 10f;

    /// <summary>The knob, which rests in the middle of its parent.</summary>
    public RectTransform? _dirBtn;

    public PlayerCamController? _camController;

    protected bool IsDragging { get; private set; }

    /// <summary>Where the knob was pulled last: to the right and ahead, one long.</summary>
    protected Vector2 PulledDirection { get; private set; }

    /// <summary>The ways of the keys W, A, S and D that are held, in this order: to the right and ahead, one long.</summary>
    protected static IEnumerable<Vector2> HeldDirections => Keys.Where(static entry => TouchInput.GetKey(entry.Key)).Select(static entry => entry.Direction);

    private MainCameraController? View => _camController.Exists() ? _camController.cameraController : null;

    public void OnDragDirBtnBegin() => (IsDragging, PulledDirection) = (true, default);

    public void OnDragDirBtn(PointerEventData data)
    {
        if (!_dirBtn.Exists() || _dirBtn.Parent is not RectTransform bed || !bed.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 offset))
            return;
        float length = offset.Length();
        PulledDirection = length > 0f ? offset / length : default;
        _dirBtn.LocalPosition = new(PulledDirection * MathF.Min(length, Reach), 0f);
    }

    public virtual void OnDragDirBtnEnd() => IsDragging = false;

    public void OnDragCamDir(PointerEventData data)
    {
        if (View is not { } view)
            return;
        view.targetYaw -= data.Delta.X * CameraSpeed;
        view.targetPitch += data.Delta.Y * CameraSpeed;
    }

    /// <summary>Keeps the camera as it stands.</summary>
    public void OnClick2dCamBtn() => LockCamera(true);

    /// <summary>Lets the camera turn.</summary>
    public void OnClick3dCamBtn() => LockCamera(false);

    /// <summary>Opens the scene that the pressed button is named after.</summary>
    public void OnClickLoadScene(BaseEventData data)
    {
        string? scene = data.SelectedObject?.Name switch
        {
            "Button_MutiScene" => "MutiSceneLoader",
            ("Button_OriOne" or "Button_OriOne&LOD" or "Button_OriOne&LOD&Occlusion" or "Button_OriOne&StaticBatching") and var name => name["Button_".Length..],
            _ => null,
        };
        if (scene is null)
            return;
        World.Current.LoadScene(scene);
        if (scene == "MutiSceneLoader" && Camera.Main is { } camera)
            camera.Transform.Position = Vector3.Zero;
    }

    /// <summary>Opens the stage for skills, whose buttons lead to the others.</summary>
    public void OnClickBack() => World.Current.LoadScene("skills");

    /// <summary>Lets the knob go back to its place.</summary>
    protected void ReleaseKnob()
    {
        if (_dirBtn.Exists())
            _dirBtn.LocalPosition = VectorMath.Lerp(_dirBtn.LocalPosition, Vector3.Zero, MathF.Min(Clock.FrameTime * 10f, 1f));
    }

    /// <summary>A way on the screen as one on the ground, one long.</summary>
    /// <remarks>Level, or whoever runs would be slower, and lean, the more the camera looks down.</remarks>
    protected Vector3 OnGround(Vector2 direction)
    {
        Transform eye = _camController.Exists() ? _camController.Transform : Transform;
        return (eye.Forward.Flat().Normalized() * direction.Y + eye.Right.Flat().Normalized() * direction.X).Normalized();
    }

    private void LockCamera(bool isLocked)
    {
        if (View is { } view)
            view.lockPitch = view.lockYaw = view.lockZoom = isLocked;
    }
}
