using Engine.Animation;

namespace Client.Fx.Surfaces;

/// <summary>How older content describes an effect of <see cref="MaterialFxPlayer"/>, which plays only <see cref="MaterialFxV2"/>.</summary>
public sealed class MaterialFx : ScriptComponent
{
    public AnimationClip? clip;
    public string[] propertyNames = [];
}
