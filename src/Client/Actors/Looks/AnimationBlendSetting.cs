namespace Client.Actors.Looks;

/// <summary>How long the cross-fades to the animations of a model take.</summary>
[ForScripts]
public sealed class AnimationBlendSetting : ScriptComponent
{
    /// <summary>Seconds for all that <see cref="setting"/> doesn't name.</summary>
    public float DEFAULT_BLEND_VALUE = 0.03f;

    /// <summary>Of two for one animation the first counts.</summary>
    public List<AnimationBlendData> setting = [];

    public float GetBlendValueByName(string name)
        => setting?.Find(data => data.animName == name)?.blendValue ?? DEFAULT_BLEND_VALUE;
}
