using Engine.Rendering.Effects;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Client.PostProcessing.Colors;

/// <summary>Shifts the colours of the picture: hues by degrees, saturation and value by percent.</summary>
[ForScripts]
public sealed class ImageEffectsHueSaturationValue() : StepEffect("Lumivale/HueSaturationValue")
{
    // The passes of the shader.
    private const int All = 0;
    private const int Ranges = 1;
    private const int Dead = 2;

    private static readonly int MasterId = Shader.PropertyToId("_Master"), RedsId = Shader.PropertyToId("_Reds"), YellowsId = Shader.PropertyToId("_Yellows");
    private static readonly int GreensId = Shader.PropertyToId("_Greens"), CyansId = Shader.PropertyToId("_Cyans"), BluesId = Shader.PropertyToId("_Blues");
    private static readonly int MagentasId = Shader.PropertyToId("_Magentas");

    public float MasterHue, MasterSaturation, MasterValue;
    public float RedsHue, RedsSaturation, RedsValue;
    public float YellowsHue, YellowsSaturation, YellowsValue;
    public float GreensHue, GreensSaturation, GreensValue;
    public float CyansHue, CyansSaturation, CyansValue;
    public float BluesHue, BluesSaturation, BluesValue;
    public float MagentasHue, MagentasSaturation, MagentasValue;

    /// <summary>Whether each range of hues is shifted by its own values, too.</summary>
    public bool AdvancedMode;

    /// <summary>Shows the world as somebody sees it who was beaten.</summary>
    public bool Death;

    public Shader? Shader => shader;

    public override bool HasImageEffect => Death || AdvancedMode || MasterHue != 0f || MasterSaturation != 0f || MasterValue != 0f;

    protected override int Prepare(RenderTexture? small)
    {
        Set(MasterId, MasterHue, MasterSaturation, MasterValue);
        if (!AdvancedMode)
            return Death ? Dead : All;
        Set(RedsId, RedsHue, RedsSaturation, RedsValue);
        Set(YellowsId, YellowsHue, YellowsSaturation, YellowsValue);
        Set(GreensId, GreensHue, GreensSaturation, GreensValue);
        Set(CyansId, CyansHue, CyansSaturation, CyansValue);
        Set(BluesId, BluesHue, BluesSaturation, BluesValue);
        Set(MagentasId, MagentasHue, MagentasSaturation, MagentasValue);
        return Ranges;
    }

    private void Set(int id, float hue, float saturation, float value)
        => Material!.SetVector(id, new(hue / 360f, saturation * 0.01f, value * 0.01f, 0f));
}
