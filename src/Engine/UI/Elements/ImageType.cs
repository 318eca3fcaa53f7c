namespace Engine.UI.Elements;

public enum ImageType
{
    /// <summary>Stretched to the whole rectangle.</summary>
    Simple,

    /// <summary>The borders keep their width, the middle is stretched.</summary>
    Sliced,

    /// <summary>Repeated in its own size.</summary>
    Tiled,

    /// <summary>Only a part is shown, see <see cref="Image.FillAmount"/>.</summary>
    Filled,
}
