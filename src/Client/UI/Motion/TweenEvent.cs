namespace Client.UI.Motion;

/// <summary>What happens to a tween. Scripts use the names.</summary>
internal enum TweenEvent
{
    OnComplete = 0,
    OnUpdate = 1,

    /// <summary>The end of each cycle.</summary>
    OnStep = 2,
    OnStart = 3,
    OnPlay = 4,
    OnRewind = 5,
    OnKill = 6,
}
