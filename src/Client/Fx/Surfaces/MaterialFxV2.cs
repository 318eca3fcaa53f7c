using Engine.Animation;

namespace Client.Fx.Surfaces;

/// <summary>An effect that changes how a model's surface looks, for <see cref="MaterialFxPlayer"/>. It is known by the name of its object.</summary>
[ForScripts]
public sealed class MaterialFxV2 : ScriptComponent
{
    /// <summary>0: plays over those that run already; 1: ends them.</summary>
    public int mode;

    /// <summary>Drives fields of <see cref="MaterialParameters"/>.</summary>
    public AnimationClip? clip;

    /// <summary>The shader properties that it changes.</summary>
    public string[] propertyNames = [];

    /// <summary>For each of them whether it is a colour.</summary>
    public bool[] isColor = [];
}
