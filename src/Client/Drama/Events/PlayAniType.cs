namespace Client.Drama.Events;

/// <summary>How an animation goes with what was played before.</summary>
public enum PlayAniType
{
    Mixed,
    Alone,
}
