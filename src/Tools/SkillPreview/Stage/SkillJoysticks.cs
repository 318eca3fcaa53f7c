using Client.Cameras.Modes;
using Client.Cameras.Previews;
using Client.Input;
using Engine.Input;
using Engine.UI;
using Engine.UI.Events;
using Engine.Rendering.Views;
using Tools.SkillPreview.Units;

namespace Tools.SkillPreview.Stage;

/// <summary>Runs the main unit about by a knob or the keys W, A, S and D, and turns the camera. The scene binds its events.</summary>
public sealed class SkillJoysticks : ScriptComponent
{
    /// <summary>How far the knob can be pulled.</summary>
    private const float Reach = 100f;

    private const float CameraSpeed = 0.1f; // degrees for each pixel

    private bool _isDragging;
    private Vector2 _direction; // as the screen has it, one long
    private bool _isFixed;

    /// <summary>Metres a second.</summary>
    public float _speed = 10f;

    /// <summary>The knob, which rests in the middle of its parent.</summary>
    public RectTransform? _dirBtn;

    public PlayerCamController? _camController;

    private MainCameraController? View => _camController.Exists() ? _camController.cameraController : null;

    public override void OnStart() => OnClick3dCamBtn();

    public void OnDragDirBtnBegin() => _isDragging = true;

    public void OnDragDirBtn(PointerEventData data)
    {
        if (!_dirBtn.Exists() || _dirBtn.Parent is not RectTransform bed || !bed.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 offset))
            return;
        float length = offset.Length();
        _direction = length > 0f ? offset / length : default;
        _dirBtn.LocalPosition = new(_direction * MathF.Min(length, Reach), 0f);
    }

    public void OnDragDirBtnEnd()
    {
        _isDragging = false;
        SkillPlaySceneHelper.Instance.GetMainUnit()?.ChangeState(SkillUnitStateKind.Idle);
    }

    public void OnDragCamDir(PointerEventData data)
    {
        if (View is not { } view)
            return;
        view.targetYaw -= data.Delta.X * CameraSpeed;
        view.targetPitch += data.Delta.Y * CameraSpeed;
    }

    /// <summary>Keeps the camera as it stands.</summary>
    public void OnClick2dCamBtn() => _isFixed = true;

    /// <summary>Lets the camera turn.</summary>
    public void OnClick3dCamBtn() => _isFixed = false;

    /// <summary>Opens the scene that the pressed button is named after.</summary>
    public void OnClickLoadScene(BaseEventData data)
    {
        string? scene = data.SelectedObject?.Name switch
        {
            "Button_OriOne" => "OriOne",
            "Button_OriOne&LOD" => "OriOne&LOD",
            "Button_OriOne&LOD&Occlusion" => "OriOne&LOD&Occlusion",
            "Button_OriOne&StaticBatching" => "OriOne&StaticBatching",
            "Button_MutiScene" => "MutiSceneLoader",
            _ => null,
        };
        if (scene is null)
            return;
        World.Current.LoadScene(scene);
        if (scene == "MutiSceneLoader" && Camera.Main is { } camera)
            camera.Transform.Position = Vector3.Zero;
    }

    public override void OnFrame()
    {
        if (View is { } view)
            view.lockPitch = view.lockYaw = view.lockZoom = _isFixed; // it has no view before its own first frame
        if (SkillPlaySceneHelper.Instance.GetMainUnit() is not { } main)
            return;
        if (!_isDragging)
        {
            if (_dirBtn.Exists())
                _dirBtn.LocalPosition = VectorMath.Lerp(_dirBtn.LocalPosition, Vector3.Zero, Clock.FrameTime * 10f);
            _direction = HeldDirection();
        }
        if (_direction != default)
            main.PostEvent(new SkillJoystickEventArgs(OnGround(_direction) * _speed));
        else if (main.GetStateKind() == SkillUnitStateKind.Move)
            main.ChangeState(SkillUnitStateKind.Idle);
    }

    /// <summary>Of several keys the first counts.</summary>
    private static Vector2 HeldDirection()
        => TouchInput.GetKey(KeyCode.W) ? new(0f, 1f)
            : TouchInput.GetKey(KeyCode.A) ? new(-1f, 0f)
            : TouchInput.GetKey(KeyCode.S) ? new(0f, -1f)
            : TouchInput.GetKey(KeyCode.D) ? new(1f, 0f)
            : default;

    /// <remarks>Level, or the unit would run more slowly, and lean, the more the camera looks down.</remarks>
    private Vector3 OnGround(Vector2 direction)
    {
        Transform eye = _camController.Exists() ? _camController.Transform : Transform;
        return (eye.Forward.Flat().Normalized() * direction.Y + eye.Right.Flat().Normalized() * direction.X).Normalized();
    }
}
