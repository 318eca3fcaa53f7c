namespace Engine.UI.Elements;

/// <summary>How a filled image grows. The origins are numbered for each.</summary>
public enum FillMethod
{
    /// <summary>Origins: left, right.</summary>
    Horizontal,

    /// <summary>Origins: bottom, top.</summary>
    Vertical,

    /// <summary>A quarter turn about a corner. Origins: bottom left, top left, top right, bottom right.</summary>
    Radial90,

    /// <summary>Half a turn about the middle of an edge. Origins: bottom, left, top, right.</summary>
    Radial180,

    /// <summary>A turn about the middle, from an edge on. Origins: bottom, right, top, left.</summary>
    Radial360,
}
