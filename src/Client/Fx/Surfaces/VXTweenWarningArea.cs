/*
 * Blends an alpha between fromAlpha and toAlpha by the factor that OnUpdate receives, and writes
 * it into one colour property of the material that OnCreate fetched from the renderer.
 */
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.WKit.Tweens;

namespace Client.Fx.Surfaces;

/// <summary>Fades the mark on the ground that warns of a blow.</summary>
[Unread("material")]
public sealed class VXTweenWarningArea : WKTweener
{
    public Color Color = Color.White;
    public float fromAlpha = 1f;
    public float toAlpha;
    public string propertyName = "_TintColor";

    private Material? _material;

    public override void OnCreate() => _material = GetComponent<Renderer>()?.Material;

    public override void OnUpdate(float factor, bool isFinished) => SetAlpha(float.Lerp(fromAlpha, toAlpha, factor));

    public override void SetStartToCurrentValue() => fromAlpha = Alpha();

    public override void SetEndToCurrentValue() => toAlpha = Alpha();

    /// <summary>
    /// The fetched material ends with this component, so nothing else may go on using it.
    /// </summary>
    public override void OnDestroy() => _material?.DestroyNow();

    private float Alpha() => _material.Exists() ? _material.GetColor(propertyName).A : 0f;

    /// <summary>
    /// Red, green and blue come from Color, so the material's own tint is overwritten at the first
    /// update.
    /// </summary>
    private void SetAlpha(float alpha) => _material.IfExists()?.SetColor(propertyName, Color with { A = alpha });
}
