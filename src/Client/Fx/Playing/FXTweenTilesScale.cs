using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.WKit.Tweens;

namespace Client.Fx.Playing;

/// <summary>Changes how often the picture of a mark on the ground repeats, in the material of its object's projector.</summary>
public sealed class FXTweenTilesScale() : WKTween<Vector2>(Vector2.One)
{
    /// <summary>The material that is changed: the projector's own copy when nothing else is set.</summary>
    public Material? CachedMat { get => field.Exists() ? field : field = GetComponent<Projector>()?.OwnMaterial; set; }

    /// <summary>Zero without a projector.</summary>
    public override Vector2 value
    {
        get => CachedMat?.GetTextureScale("_MainTex") ?? Vector2.Zero;
        set => CachedMat?.SetTextureScale("_MainTex", value);
    }

    /// <summary>Starts from the tiling as it is now. Without duration the end is reached at once.</summary>
    public static FXTweenTilesScale? Begin(GameObject target, float duration, Vector2 scale)
        => Begin<FXTweenTilesScale>(target, duration, scale);

    public override void OnUpdate(float factor, bool isFinished) => value = from * (1f - factor) + to * factor;
}
