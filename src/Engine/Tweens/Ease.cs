namespace Engine.Tweens;

/// <summary>How a tween speeds up and slows down on its way. The numbers are those that scripts use.</summary>
public enum Ease
{
    /// <summary>Whatever suits the tween: gently slowing for single values, even for sequences.</summary>
    Default = 0,
    Linear = 1,
    InSine = 2,
    OutSine = 3,
    InOutSine = 4,
    InQuad = 5,
    OutQuad = 6,
    InOutQuad = 7,
    InCubic = 8,
    OutCubic = 9,
    InOutCubic = 10,
    InQuart = 11,
    OutQuart = 12,
    InOutQuart = 13,
    InQuint = 14,
    OutQuint = 15,
    InOutQuint = 16,
    InExpo = 17,
    OutExpo = 18,
    InOutExpo = 19,
    InCirc = 20,
    OutCirc = 21,
    InOutCirc = 22,
    InElastic = 23,
    OutElastic = 24,
    InOutElastic = 25,
    InBack = 26,
    OutBack = 27,
    InOutBack = 28,
    InBounce = 29,
    OutBounce = 30,
    InOutBounce = 31,

    /// <summary>Swings between start and end a few times and stays at the end.</summary>
    Flash = 32,

    /// <summary>Like <see cref="Flash"/>, with swings that grow.</summary>
    InFlash = 33,

    /// <summary>Like <see cref="Flash"/>, with swings that settle at the end value.</summary>
    OutFlash = 34,
    InOutFlash = 35,

    /// <summary>Starts and ends without any pull, as a cam wheel moves things.</summary>
    InOutCycloid = 36,
}
