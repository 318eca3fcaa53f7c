using Engine.Rendering.Effects;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Client.PostProcessing.Colors;

/// <summary>Shifts the colours of the picture: hues by degrees, saturation and value by percent.</summary>
[ForScripts]
public sealed class ImageEffectsHueSaturationValue() : StepEffect("Lumivale/HueSaturationValue")
{
    private const int All = 0, Ranges = 1, Dead = 2; // the passes of the shader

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
        Set("_Master", MasterHue, MasterSaturation, MasterValue);
        if (!AdvancedMode)
            return Death ? Dead : All;
        Set("_Reds", RedsHue, RedsSaturation, RedsValue);
        Set("_Yellows", YellowsHue, YellowsSaturation, YellowsValue);
        Set("_Greens", GreensHue, GreensSaturation, GreensValue);
        Set("_Cyans", CyansHue, CyansSaturation, CyansValue);
        Set("_Blues", BluesHue, BluesSaturation, BluesValue);
        Set("_Magentas", MagentasHue, MagentasSaturation, MagentasValue);
        return Ranges;
    }

    private void Set(string name, float hue, float saturation, float value)
        => Material!.SetVector(name, new(hue / 360f, saturation * 0.01f, value * 0.01f, 0f));
}
