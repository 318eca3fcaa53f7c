namespace Client.Actors.Behaviours;

/// <summary>Why a behaviour has ended. Scripts get the numbers.</summary>
[ForScripts]
public enum ObjectBehaviorEndReason
{
    /// <summary>Taken away, or a new one of its kind took its place.</summary>
    Stopped = 0,

    Finished = 1,

    /// <summary>The actor gave up all it did.</summary>
    Cleared = 2,

    /// <summary>Something stood in the way.</summary>
    Blocked = 3,
}
