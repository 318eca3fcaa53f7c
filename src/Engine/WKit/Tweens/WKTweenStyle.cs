namespace Engine.WKit.Tweens;

/// <summary>What a tween does at its end.</summary>
public enum WKTweenStyle
{
    Once = 0,

    /// <summary>Starts over.</summary>
    Loop = 1,

    /// <summary>Goes back and forth.</summary>
    PingPong = 2,
}
