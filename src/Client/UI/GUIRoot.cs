using Client.Core;
using Client.Input;
using Client.PostProcessing.Blurs;
using Client.Settings;
using Client.UI.Events;
using Client.UI.Motion;
using Engine.Collisions;
using Engine.Rendering.Effects;
using Engine.Rendering.Views;
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Events;
using Engine.WKit.Events;
using Engine.WKit.Panels;

namespace Client.UI;

/// <summary>Builds and hands out the roots of the interface: two canvases before the game's picture, one in space, and the toolkit's.</summary>
/// <remarks>Everything is made at the first use, and again when a scene change has taken it away.</remarks>
[ForScripts]
public static class GUIRoot
{
    /// <summary>From the canvas in space to its camera.</summary>
    private const float SpaceDistance = 9.38f;

    // The resolutions that the interface was drawn for.
    private static readonly Vector2 UsualSize = new(1920f, 1080f), SmallSize = new(1280f, 720f);

    private static Canvas? _canvas;
    private static Canvas? _canvas1;
    private static Canvas? _canvas3d;
    private static Camera? _camera;
    private static Camera? _camera1;
    private static Camera? _camera3d;
    private static GameObject? _parent3d;
    private static Bloom? _bloom;
    private static VXTweenBlurEffect? _blurEffect;
    private static VirtualJoystick? _joystick;
    private static WKRoot? _toolkitRoot;
    private static WKEventCamera? _toolkitCamera;

    /// <summary>Whether panels are drawn larger, as if they were made for a smaller screen.</summary>
    internal static bool IsForNarrowScreen { get; set; }

    /// <summary>The stick that steers the player; looked for again when its panel has gone. None while there is none.</summary>
    public static VirtualJoystick? FindJoystick()
        => _joystick.Exists() ? _joystick
            : _canvas.Exists() ? _joystick = CommonUtil.FindChild<VirtualJoystick>(_canvas.GameObject, "ui_set_main_v2/Nested_Main_Joystick/Landscape/ui_main_joystick/Joystick")
            : null;

    /// <summary>The first canvas.</summary>
    public static Canvas GetEUIRoot() => Built(ref _canvas);

    public static GameObject GetEUIRootObj() => Built(ref _canvas).GameObject;

    public static Camera GetEUICamera() => Built(ref _camera);

    public static GameObject GetEUICameraObj() => Built(ref _camera).GameObject;

    /// <summary>The second canvas, over the first.</summary>
    public static GameObject GetEUIRootObj1() => Built(ref _canvas1).GameObject;

    public static Camera GetEUICamera1() => Built(ref _camera1);

    public static GameObject GetEUICameraObj1() => Built(ref _camera1).GameObject;

    /// <summary>The parent of scene objects that are shown in the interface.</summary>
    public static GameObject Get3DParentObj() => Built(ref _parent3d);

    public static GameObject GetEUIRootObj3d() => Built(ref _canvas3d).GameObject;

    public static Camera GetEUICamera3d() => Built(ref _camera3d);

    public static GameObject GetEUICameraObj3d() => Built(ref _camera3d).GameObject;

    /// <summary>The shine of everything up to the second canvas; it is off until somebody wants it.</summary>
    public static Bloom GetEUIBloom() => Built(ref _bloom);

    /// <summary>Lets everything up to the second canvas sway and blur; it is off until somebody wants it.</summary>
    public static VXTweenBlurEffect GetBlurEffect() => Built(ref _blurEffect);

    /// <summary>The root of everything that the widget toolkit draws.</summary>
    public static WKRoot GetUIRoot()
    {
        if (!_toolkitRoot.Exists())
            BuildToolkit();
        return _toolkitRoot!;
    }

    public static GameObject GetUIRootObj() => GetUIRoot().GameObject;

    /// <summary>The camera through which the pointer reaches the toolkit.</summary>
    public static WKEventCamera GetUICamera()
    {
        GetUIRoot();
        return _toolkitCamera!;
    }

    public static Camera GetCamera() => GetUICamera().EventCamera;

    public static GameObject GetCameraObj() => GetUICamera().GameObject;

    /// <summary>Sets the size that the canvases are drawn for. The next use of a root sets the game's own again.</summary>
    public static void SetResolution(float x, float y)
    {
        SetReferenceSize(_canvas, new(x, y));
        SetReferenceSize(_canvas1, new(x, y));
        if (_toolkitRoot.Exists())
            (_toolkitRoot.ManualWidth, _toolkitRoot.ManualHeight) = ((int)x, (int)y);
    }

    /// <summary>Whether an object stands directly on the second canvas.</summary>
    [NotForScripts]
    public static bool IsOnUpperCanvas(Transform panel) => _canvas1.Exists() && panel.Parent == _canvas1.Transform;

    /// <summary>Makes the object that tells the scripts of each press. The roots must be there.</summary>
    public static void EUIClickExtendCreate()
        => new GameObject("ClickExtend").AddComponent<ClickExtend>().SetCamera(_camera1);

    private static T Built<T>(ref T? part) where T : EngineObject
    {
        if (!_canvas.Exists())
            Build();
        SetOwnResolution();
        return part!;
    }

    private static void SetOwnResolution()
    {
        bool isSmall = IsForNarrowScreen || (ClientHost.Instance.Exists() && ClientHost.Instance.m_index == 1);
        Vector2 size = isSmall ? SmallSize : UsualSize;
        SetResolution(size.X, size.Y);
    }

    private static void Build()
    {
        GameObject root = Make("EUIRoot", Layers.UI, parent: null);
        _parent3d = Make("gui3d_parent", GameLayers.UIModel1, root);
        GameObject canvas = Make("Canvas", Layers.UI, root);
        _camera = MakeScreenCamera("Camera", Layers.UI, depth: 6f, root);
        _canvas = MakeScreenCanvas(canvas, _camera);
        GaussianBlur blur = _camera.GameObject.AddComponent<GaussianBlur>();
        (blur.Passes, blur.Downscaling, blur.Amount) = (6, 7.5f, 0f);
        EventSystemChecker.Check();

        _camera1 = MakeScreenCamera("Camera1", GameLayers.UI2, _camera.Depth + 2f, root);
        _canvas1 = MakeScreenCanvas(Make("Canvas1", GameLayers.UI2, root), _camera1);
        _bloom = _camera1.GameObject.AddComponent<Bloom>();
        (_bloom.SoftKnee, _bloom.Radius, _bloom.Intensity, _bloom.Enabled) = (0.6f, 4f, 0.2f, false);
        _blurEffect = _camera1.GameObject.AddComponent<VXTweenBlurEffect>();
        _blurEffect.Enabled = _camera1.GetComponent<ImageEffectWiggleBlur>()!.Enabled = false;

        _camera3d = MakeCamera("Camera3d", GameLayers.UIModel1, _camera.Depth - 1f, root);
        _camera3d.FieldOfView = 60f;
        _camera3d.NearPlane = 0.3f;
        _camera3d.FarPlane = 3000f;
        _camera3d.Transform.LocalPosition = new(0f, 0f, -SpaceDistance);
        _camera3d.GameObject.AddComponent<CameraAdapter43d>();
        GameObject canvas3d = Make("Canvas3d", GameLayers.UIModel1, root);
        _canvas3d = canvas3d.AddComponent<Canvas>();
        _canvas3d.Mode = CanvasMode.World;
        _canvas3d.WorldCamera = _camera3d;
        canvas3d.Transform.LocalScale = new(0.01f);
        ((RectTransform)canvas3d.Transform).SizeDelta = UsualSize;
    }

    private static void BuildToolkit()
    {
        GameObject root = Make("UI Root(2D)", GameLayers.UIForever, parent: null);
        WKRoot toolkit = root.AddComponent<WKRoot>();
        (toolkit.ScalingStyle, toolkit.FitWidth, toolkit.FitHeight) = (ScalingStyle.Fitted, true, true);
        Camera camera = MakeScreenCamera("Camera", GameLayers.UIForever, depth: 10f, root);
        (camera.NearPlane, camera.FarPlane) = (-2f, 2f);
        _toolkitCamera = camera.GameObject.AddComponent<WKEventCamera>();
        root.AddComponent<WKPanel>();
        EventSystemChecker.Check();
        for (int layer = 0; layer < Layers.Count; layer++) // controls stand in the middle of the world, where people walk
            Physics.SetLayersCollide(GameLayers.UIForever, layer, false);
        _toolkitRoot = toolkit;
        SetOwnResolution();
    }

    private static Camera MakeScreenCamera(string name, int layer, float depth, GameObject root)
    {
        Camera camera = MakeCamera(name, layer, depth, root);
        camera.IsOrthographic = true;
        camera.OrthographicSize = 1f;
        camera.NearPlane = -1000f;
        camera.FarPlane = 1000f;
        camera.GameObject.AddComponent<CameraAdapter>();
        return camera;
    }

    private static Camera MakeCamera(string name, int layer, float depth, GameObject root)
    {
        Camera camera = Make(name, layer, root).AddComponent<Camera>();
        camera.Depth = depth;
        camera.Clear = CameraClear.Depth;
        camera.BackgroundColor = Color.Black;
        camera.CullingMask = Layers.MaskOf(layer);
        camera.AllowsAntiAliasing = false;
        camera.UsesOcclusionCulling = false;
        return camera;
    }

    private static Canvas MakeScreenCanvas(GameObject owner, Camera camera)
    {
        Canvas canvas = owner.AddComponent<Canvas>();
        canvas.Mode = CanvasMode.Camera;
        canvas.WorldCamera = camera;
        owner.AddComponent<CanvasScaler>();
        owner.AddComponent<GraphicRaycaster>();
        return canvas;
    }

    private static GameObject Make(string name, int layer, GameObject? parent)
    {
        GameObject made = new(name) { Layer = layer };
        if (parent is not null)
            made.Transform.SetParent(parent.Transform, keepWorldPlacement: false);
        return made;
    }

    private static void SetReferenceSize(Canvas? canvas, Vector2 size)
    {
        if (canvas.Exists() && canvas.GetComponent<CanvasScaler>() is { } scaler)
            scaler.ReferenceResolution = size;
    }
}
