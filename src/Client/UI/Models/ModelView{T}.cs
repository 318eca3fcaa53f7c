using Client.Core;
using Client.Lua;
using Engine.Collisions;
using Engine.Input;
using Engine.Rendering.Views;
using Engine.UI;
using Engine.UI.Events;

namespace Client.UI.Models;

/// <summary>Shows a character on an interface element.</summary>
/// <remarks>
/// The character stands on a stage of its own, far from the world, before a camera whose picture covers the element. While
/// the element is hidden nothing is drawn, but the character goes on with what it does.
/// </remarks>
/// <typeparam name="T">The kind of view. Each has a switch and stages of its own.</typeparam>
public abstract class ModelView<T> : UIComponent, IDrag
{
    /// <summary>The layer of everything that is shown this way.</summary>
    public const string UIModelLayerName = "UI_Model1";

    private const float ClickReach = 100f; // metres
    private const float RoundingError = 1e-6f;

    private static readonly PerWorld<StageNumbers> Stages = new(static () => new());
    private static readonly PerWorld<bool> ShowsAll = new(static () => true);

    private GameObject? _stage;
    private int _stageNumber;
    private int _layerFixFrames = 1;

    public static bool enable_all_model_cam { get => ShowsAll.Value; set => ShowsAll.Value = value; }

    /// <summary>Whether drags on the element turn the character.</summary>
    public bool enableRotate = true;

    /// <summary>In degrees, like <see cref="camYaw"/>.</summary>
    public float camPitch;

    public float camYaw = 90f;

    public Camera? modelCamera { get => field.IfExists(); private set; }

    /// <summary>What the character stands on.</summary>
    public Transform? camModelRoot { get => field.IfExists(); private set; }

    public Transform? model
    {
        get => field.IfExists();
        set
        {
            field = value;
            if (!value.Exists() || camModelRoot is not { } root)
                return;
            root.LocalRotation = Quaternion.Identity; // the heading comes on top of how the character stands by itself
            value.SetParent(root);
            LuaHelper.SetLayer(value.GameObject, GameLayers.UIModel1, recursive: true);
            _layerFixFrames = 1;
            OnModelSet(value);
        }
    }

    /// <summary>The camera that shows the element.</summary>
    protected Camera? UICamera { get => field.IfExists(); private set; }

    /// <summary>From one stage to the next.</summary>
    protected abstract Vector3 StageStep { get; }

    /// <summary>The part of the camera's target that it draws to, in fractions.</summary>
    protected virtual Rect Viewport => AreaOnScreen();

    public override void OnCreate()
    {
        UICamera = GUIRoot.GetEUICamera();
        _stage = new("euimodel") { SurvivesSceneLoads = Transform.Root.GameObject.SurvivesSceneLoads };
        _stageNumber = Stages.Value.Take();
        _stage.Transform.Position = StageStep * _stageNumber;
        modelCamera = new GameObject("camera").AddComponent<Camera>();
        modelCamera.Transform.SetParent(_stage.Transform);
        modelCamera.Clear = CameraClear.Depth;
        modelCamera.CullingMask = Layers.MaskOf(GameLayers.UIModel1);
        modelCamera.FieldOfView = 30f;
        modelCamera.AllowsHdr = true;
        modelCamera.Enabled = false;
        camModelRoot = new GameObject("model_root").Transform;
        camModelRoot.SetParent(_stage.Transform, keepWorldPlacement: false);
        _ = EUIModelLight.instatnce;
        if (model is { } waiting) // a script was quicker than the panel
            model = waiting;
    }

    public override void OnEnable() => Show();

    public override void OnDisable() => modelCamera?.Enabled = false;

    public override void OnDestroy()
    {
        if (_stage is null)
            return;
        _stage.Destroy();
        Stages.Value.GiveBack(_stageNumber);
    }

    /// <remarks>After everything that moves panels, so that the character moves with its own.</remarks>
    public override void OnLateFrame() => Show();

    public virtual void OnDrag(PointerEventData data)
    {
        if (enableRotate)
            camYaw -= data.Delta.X;
    }

    /// <summary>Tells the scripts which part of the character is under the pointer: "ui_head", "ui_chest" or "ui_foot".</summary>
    public void ClickUIModel()
    {
        if (modelCamera is not { } camera || !RectTransform.TryGetLocalPoint(UserInput.MousePosition, UICamera, out Vector2 point))
            return;
        Rect rect = RectTransform.Rect;
        Ray ray = camera.ViewportPointToRay(new((point - rect.Min) / rect.Size, 0f));
        foreach (RayHit hit in Physics.RayCastAll(ray, ClickReach, Layers.MaskOf(GameLayers.UIModel1)))
        {
            if (hit.GameObject?.Name is not ("ui_head" or "ui_chest" or "ui_foot"))
                continue;
            ScriptFunction.Call("GlobleClickUIModel", hit.GameObject.Name);
            return;
        }
    }

    protected virtual void OnModelSet(Transform model) { }

    /// <summary>Places the camera and the character for the picture of this frame.</summary>
    protected abstract void Frame(Camera camera, Transform root);

    protected Rect AreaOnScreen()
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        RectTransform.GetWorldCorners(corners);
        Vector2 screen = new(Engine.Device.Screen.Width, Engine.Device.Screen.Height);
        Vector2 min = RectTransform.WorldToScreenPoint(corners[0], UICamera) / screen;
        Vector2 max = RectTransform.WorldToScreenPoint(corners[2], UICamera) / screen;
        return new(Snap(min.X, 0f), Snap(min.Y, 0f), Snap(max.X - min.X, 1f), Snap(max.Y - min.Y, 1f));
    }

    /// <summary>Takes away what the corners' way to the screen has rounded.</summary>
    private static float Snap(float value, float edge) => MathF.Abs(value - edge) < RoundingError ? edge : value;

    private void Show()
    {
        if (modelCamera is not { } camera || camModelRoot is not { } root)
            return;
        if (model is { } shown)
        {
            shown.LocalPosition = Vector3.Zero;
            if (_layerFixFrames > 0)
                LuaHelper.SetLayer(shown.GameObject, GameLayers.UIModel1, recursive: true);
            _layerFixFrames = Math.Max(_layerFixFrames - 1, 0);
        }
        root.LocalPosition = Vector3.Zero;
        root.LocalScale = Vector3.One;
        Frame(camera, root);
        camera.Viewport = Viewport;
        camera.Enabled = enable_all_model_cam;
    }
}
