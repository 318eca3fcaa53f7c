using Client.Core;
using Client.UI.Models;
using Engine.Rendering.Views;
using Engine.WKit.Events;
using Engine.WKit.Panels;

namespace Client.UI.Toolkit;

/// <summary>Shows a model within its own rectangle, cut off with the panel. A camera of its own films it, away from everything else.</summary>
/// <remarks>The model must be on the layer <see cref="GameLayers.UIModel1"/>.</remarks>
[ForScripts]
public sealed class UIModel : UIParticle
{
    private const float SpotDistance = 100f; // from one model to the next
    private const float SpotDepth = -50f;
    private const float SmallestWidth = 0.01f; // of the world; narrower views show nothing

    /// <summary>By how much a model moves for the width that its view has lost.</summary>
    private const float CutShift = 1.5f;

    public float mOffsetY;
    public float mOffsetX;

    /// <summary>From the camera to the model.</summary>
    public float mOffsetZ = 2f;

    /// <summary>Degrees.</summary>
    public float mFov = 60f;

    public float mFarClipPlane = 10f;

    [Saved]
    public bool mOrthographic
    {
        get;
        set
        {
            field = value;
            modelCamera.IfExists()?.IsOrthographic = value;
        }
    }

    /// <summary>An effect that is kept where the model is.</summary>
    public GameObject? fx;

    /// <summary>None: the view makes one.</summary>
    public Camera? modelCamera;

    [Saved]
    private Camera? _madeCamera; // by this view, or by the one that it is a copy of

    private int _spot;

    /// <summary>The camera that shows the toolkit; looked for when there is none.</summary>
    public static Camera? uiCamera { get => Running.UICamera.IfExists(); set => Running.UICamera = value; }

    /// <summary>Of the cameras of new views.</summary>
    public static int cameraDepth { get => Running.CameraDepth; set => Running.CameraDepth = value; }

    /// <summary>The parent of all cameras that views have made.</summary>
    public static GameObject root2attachCamera => Running.Cameras = Running.Cameras.IfExists() ?? new("UIModel Cameras");

    public override bool IsLayerChanglable => false;

    private static State Running => World.Current.System<State>();

    public override void OnCreate()
    {
        base.OnCreate();
        _spot = Running.Spots.Take();
        if (!modelCamera.Exists() || modelCamera == _madeCamera)
        {
            GameObject made = new(GameObject.Name);
            made.Transform.SetParent(root2attachCamera.Transform, keepWorldPlacement: false);
            modelCamera = _madeCamera = made.AddComponent<Camera>();
        }
        modelCamera.Depth = cameraDepth;
        modelCamera.CullingMask = Layers.MaskOf(GameLayers.UIModel1);
        (modelCamera.IsOrthographic, modelCamera.OrthographicSize) = (mOrthographic, 1f);
        (modelCamera.NearPlane, modelCamera.FarPlane) = (0.3f, 10f);
        modelCamera.Clear = CameraClear.Depth;
    }

    public override void OnEnable()
    {
        base.OnEnable();
        Film(true);
    }

    public override void OnDisable()
    {
        base.OnDisable();
        Film(false);
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        Running.Spots.GiveBack(_spot);
        modelCamera.IfExists()?.GameObject.Destroy();
    }

    /// <remarks>Late, so that a model which a script has just given is never filmed from where the camera began.</remarks>
    public override void OnLateFrame() => PlaceModel();

    public override void OnAnchor()
    {
        if (IsAnchored)
            base.OnAnchor();
        PlaceModel();
    }

    /// <summary>Puts the model before its camera, and their picture where the view lies on the screen.</summary>
    private void PlaceModel()
    {
        uiCamera ??= WKEventCamera.ForLayer(Layers.UI)?.EventCamera ?? WKEventCamera.CameraForLayer(GameObject.Layer);
        if (!mModel.Exists() || !modelCamera.Exists() || uiCamera is not { } screen)
            return;
        Vector3[] corners = WorldCorners;
        float shift = 0f;
        bool isSeen = Panel?.getClipRect() is not { } clip || Cut(ref corners, clip, out shift);
        Film(isSeen);
        if (!isSeen)
            return;
        Vector3 low = screen.WorldToViewportPoint(corners[0]), high = screen.WorldToViewportPoint(corners[2]);
        modelCamera.Viewport = new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
        Vector3 spot = new(SpotDistance * _spot, 0f, SpotDepth);
        modelCamera.Transform.Position = spot;
        (modelCamera.FieldOfView, modelCamera.FarPlane) = (mFov, mFarClipPlane);
        mModel.Position = spot + new Vector3(mOffsetX + CutShift * shift, mOffsetY - modelCamera.OrthographicSize, mOffsetZ);
        fx.IfExists()?.Transform.Position = mModel.Position;
    }

    /// <summary>Cuts a rectangle off where its panel does.</summary>
    /// <param name="shift">The width that is lost; negative when that was on the left.</param>
    /// <returns>False when nothing is left.</returns>
    private static bool Cut(ref Vector3[] corners, Vector3[] clip, out float shift)
    {
        float left = corners[0].X, width = corners[2].X - left;
        corners = WKPanel.RectCross(corners, clip);
        float lost = width - (corners[2].X - corners[0].X);
        shift = MathF.Abs(left - corners[0].X) > 0.001f ? -lost : lost;
        return corners[2].X - corners[0].X > SmallestWidth;
    }

    private void Film(bool isOn) => modelCamera.IfExists()?.Enabled = isOn;

    private sealed class State : WorldSystem
    {
        public readonly StageNumbers Spots = new();
        public Camera? UICamera;
        public GameObject? Cameras;
        public int CameraDepth;
    }
}
