using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.WKit.Tweens;

namespace Client.Fx.Playing;

/// <summary>Changes the colour of a mark on the ground: "_Color" in the material of its object's projector.</summary>
public sealed class FXTweenColor : WKTween<Color32>
{
    /// <summary>The material that is changed: the projector's own copy when nothing else is set.</summary>
    public Material? CachedMat { get => field.Exists() ? field : field = GetComponent<Projector>()?.OwnMaterial; set; }

    /// <summary>Black and clear without a projector.</summary>
    public override Color32 value { get => CachedMat?.GetColor("_Color") ?? default(Color32); set => CachedMat?.SetColor("_Color", value); }

    public Color32 color { get => value; set => this.value = value; }

    /// <summary>Starts from the colour as it is now. Without duration the end is reached at once.</summary>
    public static FXTweenColor? Begin(GameObject target, float duration, Color32 color) => Begin<FXTweenColor>(target, duration, color);

    public override void OnUpdate(float factor, bool isFinished) => value = Color32.Lerp(from, to, factor);
}
