namespace Engine.UI.Surfaces;

/// <summary>What drawing an element does to the shape that masks cut out.</summary>
internal enum StencilRole
{
    /// <summary>Is drawn inside the shape.</summary>
    Content,

    /// <summary>Narrows the shape, and is seen itself.</summary>
    VisibleMask,

    /// <summary>Narrows the shape, unseen.</summary>
    HiddenMask,

    /// <summary>Gives back the shape as it was before the mask.</summary>
    EndOfMask,
}
