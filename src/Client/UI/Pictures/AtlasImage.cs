using Engine.UI.Elements;

namespace Client.UI.Pictures;

/// <summary>Gives an image the sprite of a name.</summary>
[ForScripts]
public sealed class AtlasImage : ScriptComponent
{
    public SpriteAsset? Atlas;

    /// <summary>The image on the same object when none is set.</summary>
    public Image? SourceImage;

    private string _pendingName = ""; // until the component starts
    private bool _wantsNativeSize;

    /// <summary>The name of the sprite; an unknown one empties the image.</summary>
    public string Sprite
    {
        get => SourceImage.Exists() ? SourceImage.Sprite?.Name ?? "" : "";
        set
        {
            FindImage();
            if (SourceImage.Exists() && Atlas.Exists())
                SourceImage.Sprite = Atlas.GetSpriteWithName(value);
            else
                _pendingName = value;
        }
    }

    public void SetAtlas(SpriteAsset atlas) => Atlas = atlas;

    /// <summary>Gives the image the size of its sprite.</summary>
    public void MakePixelPerfect()
    {
        if (SourceImage.Exists())
            SourceImage.SetNativeSize();
        else
            _wantsNativeSize = true;
    }

    public override void OnStart()
    {
        FindImage();
        if (_pendingName is { Length: > 0 } name)
            Sprite = name;
        _pendingName = "";
        if (_wantsNativeSize)
            MakePixelPerfect();
        _wantsNativeSize = false;
    }

    private void FindImage() => SourceImage = SourceImage.IfExists() ?? GetComponent<Image>();
}
