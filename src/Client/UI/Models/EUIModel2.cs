using Engine.Rendering.Effects;
using Engine.Rendering.Views;
using Engine.UI.Events;

namespace Client.UI.Models;

/// <summary>Shows a character framed as its <see cref="EUIModelAdapter"/> says; drags turn the character, not the camera.</summary>
/// <remarks>
/// Straight on the screen it lies over everything on its canvas, so only the topmost panel's views are seen
/// (<see cref="EUIModelLayerHelper"/>). On a texture it is a part of its panel like any picture.
/// </remarks>
[ForScripts]
public sealed partial class EUIModel2 : ModelView<EUIModel2>, IPointerDown, IPointerUp
{
    private const float UsualHeight = 2f; // metres, of characters that don't say how to frame them

    private static readonly PerWorld<bool> IsGameBloomOn = new();

    private EUIModelAdapter.Config? _framing;
    private EUIModelLayer? _layer;
    private Bloom? _bloom;
    private bool _turning;
    private float _targetYaw, _turnSpeed; // degrees; the speed a second

    [Saved]
    private bool _isBloomState = true;

    [Saved]
    private bool _camAllowMSAA = true;

    /// <summary>Whether bright parts shine in the game's own picture; characters follow suit.</summary>
    [NotForScripts]
    public static bool IsBloomOn { get => IsGameBloomOn.Value; set => IsGameBloomOn.Value = value; }

    /// <summary>The name of the framing.</summary>
    public string modelSettingName = "default";

    /// <summary>Whether the character turns by itself.</summary>
    public bool autoRotate;

    /// <summary>Degrees a second.</summary>
    public float autoRotateSpeed = 30f;

    /// <summary>Metres that the camera stands further away.</summary>
    public float distanceAdditive;

    public float distanceScale = 1f;

    public EUIModelLightSetting modelLightSetting = new();

    public bool camAllowMSAA
    {
        get => _camAllowMSAA;
        set
        {
            _camAllowMSAA = value;
            modelCamera?.AllowsAntiAliasing = value;
        }
    }

    protected override Vector3 StageStep => new(200f, 200f, 0f);

    protected override Rect Viewport => useRendererTexture ? new(0f, 0f, 1f, 1f) : base.Viewport;

    /// <summary>The panel that an element belongs to: the child of the first canvas above it.</summary>
    public static Transform? FindCurrentUIRoot(Transform element)
    {
        Transform canvas = GUIRoot.GetEUIRoot().Transform;
        Transform? panel = element.Parent;
        while (panel is not null && panel.Parent != canvas)
            panel = panel.Parent;
        return panel;
    }

    public override void OnCreate()
    {
        base.OnCreate();
        modelCamera!.NearPlane = 0.2f;
        modelCamera.FarPlane = 1000f;
        modelCamera.Depth = UICamera!.Depth + 1f;
        modelCamera.AllowsAntiAliasing = _camAllowMSAA;
    }

    public override void OnEnable()
    {
        ApplyBloom();
        base.OnEnable();
    }

    public override void OnDisable()
    {
        base.OnDisable();
        ReleasePicture();
    }

    public override void OnDestroy()
    {
        _layer.IfExists()?.Remove(this);
        base.OnDestroy();
    }

    /// <summary>Joins the panel's layer, which hides the view while another panel lies on top.</summary>
    public void Regist2ModelLayer()
    {
        if (FindCurrentUIRoot(Transform) is not { } panel)
            return;
        _layer = panel.GameObject.GetOrAddComponent<EUIModelLayer>();
        _layer.Add(this);
    }

    public void SetBloomEffect(bool enabled)
    {
        _isBloomState = enabled;
        ApplyBloom();
    }

    /// <summary>Turns the character to an angle in degrees, the shorter way round.</summary>
    /// <param name="speed">Degrees a second; 0: at once.</param>
    public void RotateYToTarget(float target, float speed)
    {
        float turn = (target - camYaw) % 360f;
        if (MathF.Abs(turn) > 180f)
            turn -= MathF.CopySign(360f, turn);
        (_turning, _targetYaw, _turnSpeed) = (speed != 0f && turn != 0f, camYaw + turn, MathF.Abs(speed));
        if (speed == 0f)
            camYaw = target;
    }

    public override void OnDrag(PointerEventData data)
    {
        if (!enableRotate || _turning)
            return;
        base.OnDrag(data);
        EUIModelLight.instatnce.OnDrag(data.Delta.X);
    }

    public void OnPointerDown(PointerEventData data) => EUIModelLight.instatnce.Setup(this);

    /// <summary>Scripts may call it like the other handlers; letting go changes nothing.</summary>
    public void OnPointerUp(PointerEventData data) { }

    public override void OnFrame()
    {
        if (_turning)
        {
            float turn = _targetYaw - camYaw, step = _turnSpeed * Clock.FrameTime;
            _turning = MathF.Abs(turn) > step;
            camYaw = _turning ? camYaw + MathF.CopySign(step, turn) : _targetYaw;
        }
        else if (autoRotate)
            model?.Rotate(new Vector3(0f, autoRotateSpeed * Clock.FrameTime, 0f));
    }

    protected override void OnModelSet(Transform model)
    {
        EUIModelLight.instatnce.Setup(this);
        if (model.GetComponent<EUIModelAdapter>() is not { } adapter)
        {
            Log.Error($"找不EUIModelAdapter，模型名：{model.Name}", this);
            return;
        }
        _framing = adapter.GetConfig(modelSettingName);
        if (_framing is null)
            Log.Error($"找不EUIModelAdapter，模型名：{model.Name}，配置名：{modelSettingName}", this);
    }

    protected override void Frame(Camera camera, Transform root)
    {
        ShowPicture(camera);
        _bloom?.Enabled = _isBloomState && IsBloomOn;
        float distance = (_framing?.height ?? UsualHeight) / camera.VisibleHeight(1f) * distanceScale + distanceAdditive;
        Vector3 offset = VectorMath.DirectionOf(yaw: 0f, camPitch) * distance;
        camera.Transform.Position = root.Position + (_framing?.center ?? Vector3.Zero) + offset;
        camera.Transform.Forward = -offset;
        root.LocalEulerAngles = new(0f, camYaw, 0f);
    }

    private void ApplyBloom()
    {
        if (modelCamera is not { } camera)
            return;
        if (_isBloomState && _bloom is null)
        {
            _bloom = camera.GameObject.AddComponent<Bloom>();
            (_bloom.Threshold, _bloom.SoftKnee, _bloom.Radius, _bloom.Intensity) = (1.2f, 0.5f, 3f, 0.3f); // what lies behind the character isn't that bright
        }
        _bloom?.Enabled = _isBloomState && IsBloomOn;
    }
}
