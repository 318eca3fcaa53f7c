namespace Engine.WKit.Panels;

public enum ScalingStyle
{
    /// <summary>One unit is one pixel.</summary>
    Pixels = 0,

    /// <summary>The screen always shows the area that the interface was made for.</summary>
    Fitted = 2,
}
