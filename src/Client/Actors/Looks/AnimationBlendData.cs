namespace Client.Actors.Looks;

/// <summary>The cross-fade to one animation of a model.</summary>
[ForScripts]
public sealed class AnimationBlendData
{
    public string animName = "";

    /// <summary>In seconds.</summary>
    public float blendValue;
}
