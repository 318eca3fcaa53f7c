namespace Engine.WKit.Tweens;

/// <summary>What sets the tweens of a <see cref="WKPlayTween"/> going.</summary>
public enum WKTweenTrigger
{
    /// <summary>Only a call.</summary>
    None = 0,

    Click = 1,

    /// <summary>Forward while the control is pressed, back when it is let go.</summary>
    Press = 2,

    /// <summary>Forward while the pointer is over the control, back when it leaves.</summary>
    Hover = 3,

    /// <summary>Each time the component comes into action.</summary>
    Enable = 4,
}
