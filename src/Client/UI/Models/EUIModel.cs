using Client.Core;
using Client.Lua;
using Engine.Rendering.Views;

namespace Client.UI.Models;

/// <summary>Shows a character, or three side by side, straight on the screen; drags let the camera circle around it.</summary>
[ForScripts]
[Unread("_scale")]
public sealed class EUIModel : ModelView<EUIModel>
{
    [Saved]
    private int _farClipPlane = 1000;

    [Saved]
    private bool _3pos = false; // three places, which the camera sees from the middle of the world

    private Transform? _left, _middle, _right;

    /// <summary>The view that was hidden last; none as soon as any is shown.</summary>
    public static EUIModel? Current { get => Singleton<EUIModel>.Current; set => Singleton<EUIModel>.Current = value; }

    /// <summary>In metres, like <see cref="camHeightOffset"/>.</summary>
    public float camDistance = 2.5f;

    public float camHeightOffset = 0.5f;

    [Saved]
    public float modelCameraDepth
    {
        get;
        set
        {
            field = value;
            modelCamera?.Depth = value;
        }
    } = 1f;

    /// <summary>Kept for the scripts, as are the other offsets.</summary>
    public float positionX;

    public float positionZ;

    public float modelOffsetX;

    public float modelOffsetZ;

    /// <summary>Kept for the scripts.</summary>
    public Component? PostProcessLayer { get; set; }

    public Transform? modelLeft { get => field.IfExists(); set => PlaceBeside(field = value, _left); }

    public Transform? modelMiddle { get => field.IfExists(); set => PlaceBeside(field = value, _middle); }

    public Transform? modelRight { get => field.IfExists(); set => PlaceBeside(field = value, _right); }

    protected override Vector3 StageStep => new(200f, 0f, 0f);

    public override void OnCreate()
    {
        base.OnCreate();
        modelCamera!.NearPlane = 0.5f;
        modelCamera.FarPlane = _farClipPlane;
        modelCameraDepth = UICamera!.Depth + 1f;
        if (!_3pos)
            return;
        (_left, _right, _middle) = (MakeAnchor("root_left"), MakeAnchor("root_right"), MakeAnchor("root_middle"));
        modelCamera.GameObject.AddComponent<OppositeLight>();
        (modelLeft, modelRight, modelMiddle) = (modelLeft, modelRight, modelMiddle); // a script may have been quicker than the panel
    }

    public override void OnEnable()
    {
        base.OnEnable();
        Current = null;
    }

    public override void OnDisable()
    {
        base.OnDisable();
        Current = this;
    }

    /// <summary>Takes over how the character wants to be shown.</summary>
    public void ImportSetting()
    {
        if (model?.GetComponent<PartnerModelSetting>() is not { } setting)
            return;
        (camPitch, camYaw) = (setting.camPitch, setting.camYaw);
        (camDistance, camHeightOffset) = (setting.camDistance, setting.camHeightOffset);
        modelCameraDepth = setting.modelCameraDepth;
        (positionX, positionZ) = (setting.positionX, setting.positionZ);
    }

    /// <summary>Scripts treat all views alike; this one has no picture of its own that could shine.</summary>
    public void SetBloomEffect(bool enabled) { }

    protected override void Frame(Camera camera, Transform root)
    {
        root.LocalRotation = Quaternion.Identity;
        if (_3pos)
            return;
        Vector3 orbit = VectorMath.DirectionOf(camYaw, camPitch) * camDistance;
        camera.Transform.Position = root.Position + orbit + new Vector3(0f, 2f * camHeightOffset, 0f);
        camera.Transform.Forward = -orbit;
    }

    private Transform MakeAnchor(string name)
    {
        Transform anchor = new GameObject(name).Transform;
        anchor.SetParent(camModelRoot, keepWorldPlacement: false);
        return anchor;
    }

    private static void PlaceBeside(Transform? shown, Transform? anchor)
    {
        if (!shown.Exists() || !anchor.Exists())
            return;
        shown.SetParent(anchor);
        if (shown.GetComponent<TakingModelSetting>() is { } setting)
            setting.ImportSetting();
        else
            shown.GameObject.AddComponent<TakingModelSetting>().DefaultSetting();
        LuaHelper.SetLayer(shown.GameObject, GameLayers.UIModel1, recursive: true);
    }
}
