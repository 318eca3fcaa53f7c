namespace Engine.WKit.Panels;

/// <summary>How a panel cuts off what reaches beyond its region.</summary>
public enum WKClipping
{
    None = 0,

    /// <summary>The alpha of a texture over the region decides what is seen.</summary>
    TextureMask = 1,

    /// <summary>Fades out towards the edges.</summary>
    Soft = 3,
}
