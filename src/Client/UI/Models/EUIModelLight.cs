using Client.Core;
using Engine.Rendering.Lighting;

namespace Client.UI.Models;

/// <summary>The light of all characters in the interface; the view that was touched last sets it.</summary>
public sealed class EUIModelLight : ScriptComponent
{
    private const float Pitch = 32f;

    /// <summary>Light that comes a little from one side shows the shape of a face.</summary>
    private const float Aside = 135f;

    private Transform? _light;

    public static EUIModelLight instatnce => Singleton<EUIModelLight>.Instance;

    public float lightYaw = 90f;

    public float speed = 40f;

    public float maxAngle = 90f;

    /// <summary>How far the characters have been turned by drags, in degrees.</summary>
    public float dragYaw;

    public EUIModel2? controlBy { get => field.IfExists(); private set; }

    public override void OnCreate()
    {
        Light light = new GameObject("light").AddComponent<Light>();
        light.Transform.SetParent(Transform, keepWorldPlacement: false);
        light.CullingMask = Layers.MaskOf(GameLayers.UIModel1);
        light.CastsShadows = false;
        _light = light.Transform;
        Turn();
    }

    /// <summary>Takes over the settings of a view.</summary>
    public void Setup(EUIModel2 view)
    {
        if (view == controlBy)
            return;
        controlBy = view;
        EUIModelLightSetting setting = view.modelLightSetting;
        (lightYaw, speed, maxAngle) = (setting.lightYaw, setting.speed, setting.maxAngle);
        Turn();
    }

    public void OnDrag(float delta) => dragYaw -= delta;

    internal void Turn(bool isOpposite = false) => _light?.LocalEulerAngles = new(Pitch, lightYaw + Aside + (isOpposite ? 180f : 0f), 0f);
}
