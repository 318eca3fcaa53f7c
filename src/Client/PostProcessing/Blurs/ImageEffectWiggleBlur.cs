using Engine.Rendering.Effects;
using Engine.Rendering.Textures;

namespace Client.PostProcessing.Blurs;

/// <summary>Lets the picture sway and blur, as for somebody who is dizzy. It begins when the component is enabled.</summary>
[ForScripts]
public sealed class ImageEffectWiggleBlur() : StepEffect("Lumivale/WiggleBlurImageEffect")
{
    public float _Strength = 0.15f;

    /// <summary>In fractions of the screen.</summary>
    public Vector2 Center = new(0.5f);

    public float Sharpness = -53f;

    public float Darkness = 64.1f;

    /// <summary>For scripts to keep.</summary>
    public bool imageflag;

    public bool EnableWiggleRadialBlur;

    /// <summary>For scripts to keep.</summary>
    public float ticktime;

    /// <summary>For scripts to keep.</summary>
    public float PlayTime = 1.5f;

    /// <summary>What <see cref="WiggleTimer"/> gains in a second.</summary>
    public float WiggleSpeed = 4.41f;

    public float WiggleFrequency = 15.74f;

    /// <summary>How far the picture sways; 1 is its width.</summary>
    public float WiggleAmplitude = 0.01f;

    public bool WiggleAutomaticTimer = true;

    public float WiggleTimer;

    public override bool HasImageEffect => EnableWiggleRadialBlur && (_Strength != 0f || WiggleAmplitude != 0f);

    protected override int Shrinking => 4;

    public override void OnCreate()
    {
        Enabled = EnableWiggleRadialBlur = false;
        ticktime = PlayTime = 0f;
    }

    public override void OnEnable()
    {
        EnableWiggleRadialBlur = true;
        (WiggleFrequency, WiggleAmplitude, WiggleTimer) = (15.74f, 0.01f, 0f);
    }

    public override void OnDisable()
    {
        EnableWiggleRadialBlur = false;
        WiggleFrequency = WiggleAmplitude = WiggleTimer = 0f;
    }

    /// <summary>Scripts also call it, to end the effect at once.</summary>
    [ForScripts]
    public override void OnDestroy()
    {
        EnableWiggleRadialBlur = false;
        base.OnDestroy();
    }

    public override void OnFrame()
    {
        if (!WiggleAutomaticTimer || !EnableWiggleRadialBlur)
            return;
        if (WiggleTimer > 1000f)
            WiggleTimer -= 1000f;
        WiggleTimer += WiggleSpeed * Clock.FrameTime;
    }

    protected override int Prepare(RenderTexture? small)
    {
        Material!.SetVector("_ParamsWiggle", new(WiggleFrequency, WiggleAmplitude, WiggleTimer, 0f));
        return RadialPull.Draw(Material, small!, Center, _Strength, Sharpness, Darkness);
    }
}
