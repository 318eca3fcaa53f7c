using Engine.Input;

namespace Client.Input;

/// <summary>Follows one finger from its press to its end, to tell taps from drags.</summary>
public sealed class TouchClickTracker
{
    /// <summary>Pixels. A finger that goes further than this drags and doesn't tap.</summary>
    private const float ClickRadius = 10f;

    public Touch Current { get; private set; }

    /// <summary>The finger in the frame before.</summary>
    public Touch Previous { get; private set; }

    /// <summary>The finger when it went down.</summary>
    public Touch Began { get; private set; }

    /// <summary>Whether it has gone further than a tap may.</summary>
    public bool HasMoved { get; private set; }

    /// <summary>Whether it has just been lifted after a tap.</summary>
    public bool IsTap => Current.Phase == TouchPhase.Ended && !HasMoved;

    /// <summary>Takes what the finger does in this frame.</summary>
    public void Follow(in Touch touch)
    {
        Previous = Current;
        Current = touch;
        bool isNew = touch.Phase == TouchPhase.Began || Previous.Phase == TouchPhase.Ended; // the beginning may have been missed
        if (isNew)
            (Began, HasMoved) = (touch, false);
        else
            HasMoved |= Vector2.Distance(Began.Position, touch.Position) > ClickRadius;
    }
}
