using Client.Core;
using Client.Input;
using Client.PostProcessing.Blurs;
using Client.Settings;
using Client.UI.Events;
using Client.UI.Motion;
using Client.UI.ScreenShape;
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

    /// <summary>Whether panels are drawn larger, as if they were made for a smaller screen.</summary>
    internal static bool IsForNarrowScreen { get => Roots.IsForNarrowScreen; set => Roots.IsForNarrowScreen = value; }

    private static State Roots => World.Current.System<State>();

    /// <summary>The stick that steers the player; looked for again when its panel has gone. None while there is none.</summary>
    public static VirtualJoystick? FindJoystick()
        => Roots.Joystick.Exists() ? Roots.Joystick
            : Roots.Canvas.Exists() ? Roots.Joystick = CommonUtil.FindChild<VirtualJoystick>(Roots.Canvas.GameObject, "ui_set_main_v2/Nested_Main_Joystick/Landscape/ui_main_joystick/Joystick")
            : null;

    /// <summary>The first canvas.</summary>
    public static Canvas GetEUIRoot() => Built(ref Roots.Canvas);

    public static GameObject GetEUIRootObj() => Built(ref Roots.Canvas).GameObject;

    public static Camera GetEUICamera() => Built(ref Roots.Camera);

    public static GameObject GetEUICameraObj() => Built(ref Roots.Camera).GameObject;

    /// <summary>The second canvas, over the first.</summary>
    public static GameObject GetEUIRootObj1() => Built(ref Roots.Canvas1).GameObject;

    public static Camera GetEUICamera1() => Built(ref Roots.Camera1);

    public static GameObject GetEUICameraObj1() => Built(ref Roots.Camera1).GameObject;

    /// <summary>The parent of scene objects that are shown in the interface.</summary>
    public static GameObject Get3DParentObj() => Built(ref Roots.Parent3d);

    public static GameObject GetEUIRootObj3d() => Built(ref Roots.Canvas3d).GameObject;

    public static Camera GetEUICamera3d() => Built(ref Roots.Camera3d);

    public static GameObject GetEUICameraObj3d() => Built(ref Roots.Camera3d).GameObject;

    /// <summary>The shine of everything up to the second canvas; it is off until somebody wants it.</summary>
    public static Bloom GetEUIBloom() => Built(ref Roots.Bloom);

    /// <summary>Lets everything up to the second canvas sway and blur; it is off until somebody wants it.</summary>
    public static VXTweenBlurEffect GetBlurEffect() => Built(ref Roots.BlurEffect);

    /// <summary>The root of everything that the widget toolkit draws.</summary>
    public static WKRoot GetUIRoot()
    {
        if (!Roots.ToolkitRoot.Exists())
            BuildToolkit();
        return Roots.ToolkitRoot!;
    }

    public static GameObject GetUIRootObj() => GetUIRoot().GameObject;

    /// <summary>The camera through which the pointer reaches the toolkit.</summary>
    public static WKEventCamera GetUICamera()
    {
        GetUIRoot();
        return Roots.ToolkitCamera!;
    }

    public static Camera GetCamera() => GetUICamera().EventCamera;

    public static GameObject GetCameraObj() => GetUICamera().GameObject;

    /// <summary>Sets the size that the canvases are drawn for. The next use of a root sets the game's own again.</summary>
    public static void SetResolution(float x, float y)
    {
        SetReferenceSize(Roots.Canvas, new(x, y));
        SetReferenceSize(Roots.Canvas1, new(x, y));
        if (Roots.ToolkitRoot.Exists())
            (Roots.ToolkitRoot.ManualWidth, Roots.ToolkitRoot.ManualHeight) = ((int)x, (int)y);
    }

    /// <summary>Whether an object stands directly on the second canvas.</summary>
    [NotForScripts]
    public static bool IsOnUpperCanvas(Transform panel) => Roots.Canvas1.Exists() && panel.Parent == Roots.Canvas1.Transform;

    /// <summary>Makes the object that tells the scripts of each press. The roots must be there.</summary>
    public static void EUIClickExtendCreate()
        => new GameObject("ClickExtend").AddComponent<ClickExtend>().SetCamera(Roots.Camera1);

    private static T Built<T>(ref T? part) where T : EngineObject
    {
        if (!Roots.Canvas.Exists())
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
        Roots.Parent3d = Make("gui3d_parent", GameLayers.UIModel1, root);
        GameObject canvas = Make("Canvas", Layers.UI, root);
        Roots.Camera = MakeScreenCamera("Camera", Layers.UI, depth: 6f, root);
        Roots.Canvas = MakeScreenCanvas(canvas, Roots.Camera);
        GaussianBlur blur = Roots.Camera.GameObject.AddComponent<GaussianBlur>();
        (blur.Passes, blur.Downscaling, blur.Amount) = (6, 7.5f, 0f);
        EventSystemChecker.Check();

        Roots.Camera1 = MakeScreenCamera("Camera1", GameLayers.UI2, Roots.Camera.Depth + 2f, root);
        Roots.Canvas1 = MakeScreenCanvas(Make("Canvas1", GameLayers.UI2, root), Roots.Camera1);
        Roots.Bloom = Roots.Camera1.GameObject.AddComponent<Bloom>();
        (Roots.Bloom.SoftKnee, Roots.Bloom.Radius, Roots.Bloom.Intensity, Roots.Bloom.Enabled) = (0.6f, 4f, 0.2f, false);
        Roots.BlurEffect = Roots.Camera1.GameObject.AddComponent<VXTweenBlurEffect>();
        Roots.BlurEffect.Enabled = Roots.Camera1.GetComponent<ImageEffectWiggleBlur>()!.Enabled = false;

        Roots.Camera3d = MakeCamera("Camera3d", GameLayers.UIModel1, Roots.Camera.Depth - 1f, root);
        Roots.Camera3d.FieldOfView = 60f;
        Roots.Camera3d.NearPlane = 0.3f;
        Roots.Camera3d.FarPlane = 3000f;
        Roots.Camera3d.Transform.LocalPosition = new(0f, 0f, -SpaceDistance);
        Roots.Camera3d.GameObject.AddComponent<CameraAdapter43d>();
        GameObject canvas3d = Make("Canvas3d", GameLayers.UIModel1, root);
        Roots.Canvas3d = canvas3d.AddComponent<Canvas>();
        Roots.Canvas3d.Mode = CanvasMode.World;
        Roots.Canvas3d.WorldCamera = Roots.Camera3d;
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
        Roots.ToolkitCamera = camera.GameObject.AddComponent<WKEventCamera>();
        root.AddComponent<WKPanel>();
        EventSystemChecker.Check();
        for (int layer = 0; layer < Layers.Count; layer++) // controls stand in the middle of the world, where people walk
            Physics.SetLayersCollide(GameLayers.UIForever, layer, false);
        Roots.ToolkitRoot = toolkit;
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

    private static void SetReferenceSize(Canvas? canvas, Vector2 size) => canvas.IfExists()?.GetComponent<CanvasScaler>()?.ReferenceResolution = size;

    private sealed class State : WorldSystem
    {
        public Canvas? Canvas;
        public Canvas? Canvas1;
        public Canvas? Canvas3d;
        public Camera? Camera;
        public Camera? Camera1;
        public Camera? Camera3d;
        public GameObject? Parent3d;
        public Bloom? Bloom;
        public VXTweenBlurEffect? BlurEffect;
        public VirtualJoystick? Joystick;
        public WKRoot? ToolkitRoot;
        public WKEventCamera? ToolkitCamera;
        public bool IsForNarrowScreen;
    }
}
