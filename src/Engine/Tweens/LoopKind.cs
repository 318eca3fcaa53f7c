namespace Engine.Tweens;

/// <summary>What a tween does when it starts over. The numbers are those that scripts use.</summary>
public enum LoopKind
{
    /// <summary>Jumps back to its start.</summary>
    Restart = 0,

    /// <summary>Goes back and forth.</summary>
    Yoyo = 1,

    /// <summary>Goes on from where it has arrived.</summary>
    Incremental = 2,
}
