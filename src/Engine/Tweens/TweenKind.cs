namespace Engine.Tweens;

/// <summary>What a tween set up in a file changes.</summary>
public enum TweenKind
{
    Move,
    MoveLocal,
    Rotate,
    RotateLocal,
    Turn,
    Scale,
}
