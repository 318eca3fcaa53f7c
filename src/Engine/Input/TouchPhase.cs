namespace Engine.Input;

/// <summary>What a touch did in this frame, with the numbers that scripts see.</summary>
public enum TouchPhase
{
    Began = 0,
    Moved = 1,
    Stationary = 2,
    Ended = 3,
    Cancelled = 4,
}
