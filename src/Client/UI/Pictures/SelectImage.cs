using Engine.Rendering.Textures;
using Engine.UI.Elements;

namespace Client.UI.Pictures;

/// <summary>Gives the image of its object one of two pictures.</summary>
[ForScripts]
public sealed class SelectImage : ScriptComponent
{
    public Sprite? Normal;
    public Sprite? Select;

    /// <summary>Whether the image takes the size of each picture.</summary>
    public bool SetNative = true;

    private Image? _image;
    private bool _pendingState; // from calls that came too early, and for each time it is enabled

    public override void OnEnable() => Refresh();

    public override void OnStart()
    {
        _image = GetComponent<Image>();
        Refresh();
    }

    public void SetImage(bool isSelected)
    {
        if (!GameObject.ActiveSelf || !_image.Exists())
        {
            _pendingState = isSelected;
            return;
        }
        Sprite? sprite = isSelected ? Select : Normal;
        _image.Color = Color.White.WithAlpha(sprite.Exists() ? 1f : 0f);
        if (sprite.Exists())
            _image.Sprite = sprite;
        if (SetNative)
            _image.SetNativeSize();
    }

    private void Refresh()
    {
        if (_image.Exists() && _pendingState != (_image.Sprite is not null && _image.Sprite == Select))
            SetImage(_pendingState);
    }
}
