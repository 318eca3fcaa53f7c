namespace Client.Fx.Surfaces;

/// <summary>A property that <see cref="ArtMaterial"/> looks for, with the values that artists noted for it.</summary>
public sealed class ArtMaterialData
{
    /// <summary>With or without the underscore in front.</summary>
    public string name = "";

    public float value;
    public Vector2 offset;
    public Color color;
}
