namespace Client.UI.Pictures;

/// <summary>Where a 3D object is drawn. The numbers are comparisons of the stencil.</summary>
public enum MaskItemType : byte
{
    /// <summary>Within the mask.</summary>
    Equal = 3,

    /// <summary>Everywhere.</summary>
    Always = 8,
}
