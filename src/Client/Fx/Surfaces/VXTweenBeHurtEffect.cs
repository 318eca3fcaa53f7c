using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.WKit.Tweens;

namespace Client.Fx.Surfaces;

/// <summary>Lets an actor flash up, or changes another number of all its materials.</summary>
[ForScripts]
public sealed class VXTweenBeHurtEffect : WKTween<float>
{
    public string propertyName = "_Hit";

    /// <summary>What it changes; empty: everything that the actor wears when the first flash begins.</summary>
    public List<Material> mHurtMatList = [];

    public VXTweenBeHurtEffect() => (from, to) = (1f, 10f);

    public List<Material> HurtMatList
    {
        get
        {
            if (mHurtMatList.Count == 0)
                mHurtMatList.AddRange(GetComponentsInChildren<Renderer>().Select(renderer => renderer.Material).OfType<Material>());
            return mHurtMatList;
        }
    }

    /// <summary>The number of the first material; 0 when that hasn't got it.</summary>
    public override float value
    {
        get => HurtMatList is [{ } first, ..] && first.Exists() && first.HasProperty(propertyName) ? first.GetFloat(propertyName) : 0f;
        set
        {
            foreach (Material material in HurtMatList)
            {
                if (material.Exists() && material.HasProperty(propertyName))
                    material.SetFloat(propertyName, value);
            }
        }
    }

    /// <summary>Starts a flash. Without duration the actor stays as it is at the end.</summary>
    public static VXTweenBeHurtEffect? Begin(GameObject target, float duration, float from, float to)
    {
        if (Begin<VXTweenBeHurtEffect>(target, duration) is not { } tween)
            return null;
        (tween.from, tween.to) = (from, to);
        tween.SkipEmptyRun();
        tween.AddFinished(tween.OnTweenFinish);
        return tween;
    }

    public override void OnUpdate(float factor, bool isFinished) => value = float.Lerp(from, to, factor);

    public void OnTweenFinish()
    {
        ResetToBeginning();
        TweenShaderEffect.ReSaveAll(GameObject); // a tint that began meanwhile would bring the flash back at its end
    }
}
