namespace Engine.Animation;

/// <summary>How an actor's model plays one of its clips; the names of its members are those that data files and scripts use.</summary>
[ForScripts]
public sealed class AnimationData
{
    public AnimationClip? clip;

    /// <summary>The name that the controller knows the clip by.</summary>
    public string clipName = "";

    /// <summary>The game's name for it, such as "@idle".</summary>
    public string Action = "";

    /// <summary>1 is the speed that it was recorded at.</summary>
    public float speed = 1f;

    public WrapMode wrapMode;

    /// <summary>Whether hair and cloth swing while it plays.</summary>
    public bool secondaryMotion;

    /// <summary>Seconds of the cross-fade to this clip; -1: the controller's own.</summary>
    public float transitionDuration = -1f;

    public bool applyRootMotion;
}
