using Engine.Rendering.Effects;
using Engine.Rendering.Textures;

namespace Client.PostProcessing.Blurs;

/// <summary>Radial blur towards a point for a moment, or for as long as <see cref="imageflag"/> is set.</summary>
[ForScripts]
public sealed class ImageEffectRadialBlur() : StepEffect("Lumivale/ImageEffect_RadialBlur")
{
    /// <summary>As far as a played blur goes, either way.</summary>
    public float Strength = 0.14f;

    public float _MapStrength = 0.14f;

    /// <summary>In fractions of the screen.</summary>
    public Vector2 Center = new(0.5f);

    public float Sharpness = 78f;

    public float _MapSharpness = 78f;

    public float Darkness = 49.5f;

    public float _MapDarkness = 78f;

    /// <summary>Whether the "map" blur is seen while none is played.</summary>
    public bool imageflag;

    /// <summary>Whether a blur is being played.</summary>
    public bool EnableRadialBlur;

    /// <summary>Seconds played so far.</summary>
    public float ticktime;

    /// <summary>Seconds for which a played blur grows.</summary>
    public float PlayTime;

    /// <summary>How strong the played blur is now.</summary>
    [NotForScripts, NotSaved]
    public float currentStrength;

    /// <summary>By how much that changes in a frame.</summary>
    [NotForScripts, NotSaved]
    public float strengthStep;

    public override bool HasImageEffect => (EnableRadialBlur ? currentStrength : imageflag ? _MapStrength : 0f) != 0f;

    protected override int Shrinking => 4;

    /// <summary>Lets the blur grow for some seconds, and then fade.</summary>
    /// <param name="playTime">Seconds.</param>
    /// <param name="step">What the strength gains in a frame.</param>
    public void PlayRadialBlur(float playTime, float step) => Play(playTime, step, sharpness: 78f, darkness: 49.5f);

    /// <summary>The same over the whole picture, from nothing up to a strength of its own.</summary>
    public void PlayRadialBlurExr(float playTime, float step, float strength)
    {
        Strength = strength;
        ticktime = currentStrength = 0f;
        Play(playTime, step, sharpness: -200f, darkness: 40f);
    }

    public override void OnCreate()
    {
        Enabled = EnableRadialBlur = imageflag = false;
        ticktime = PlayTime = 0f;
    }

    /// <remarks>Also when it is switched off halfway: the next one begins anew.</remarks>
    public override void OnDisable() => ticktime = currentStrength = 0f;

    public override void OnFrame()
    {
        if (!EnableRadialBlur)
            return;
        if (ticktime < PlayTime)
        {
            ticktime += Clock.FrameTime;
            currentStrength = Math.Clamp(currentStrength + strengthStep, -MathF.Abs(Strength), MathF.Abs(Strength));
            return;
        }
        currentStrength -= strengthStep;
        if ((strengthStep < 0f || currentStrength > 0f) && (strengthStep > 0f || currentStrength < 0f))
            return;
        ticktime = PlayTime = currentStrength = 0f;
        EnableRadialBlur = false;
        Enabled = imageflag;
    }

    protected override int Prepare(RenderTexture? small)
    {
        (float strength, float sharpness, float darkness) = EnableRadialBlur
            ? (currentStrength, Sharpness, Darkness)
            : (_MapStrength, _MapSharpness, _MapDarkness);
        return RadialPull.Draw(Material!, small!, Center, strength, sharpness, darkness);
    }

    private void Play(float playTime, float step, float sharpness, float darkness)
    {
        (PlayTime, strengthStep, Sharpness, Darkness) = (playTime, step, sharpness, darkness);
        Enabled = EnableRadialBlur = true;
    }
}
