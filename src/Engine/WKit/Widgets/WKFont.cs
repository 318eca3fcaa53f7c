using Engine.Scene.Saving;
using Engine.UI.Fonts;

namespace Engine.WKit.Widgets;

/// <summary>A font for labels: a picture of an atlas that holds its characters, or an engine font with its settings.</summary>
[ForScripts]
public sealed class WKFont : ScriptComponent
{
    private Font? _pictures;

    [Saved]
    public WKAtlas? Atlas { get => field.IfExists(); set => Set(ref field, value); }

    /// <summary>The characters of the picture.</summary>
    [Saved]
    public BitmapFont BitmapFont { get; set => Set(ref field, value ?? new()); } = new();

    /// <summary>The font's picture in its atlas.</summary>
    public string SpriteName { get => BitmapFont.SpriteName; set => Set(ref BitmapFont.SpriteName, value ?? ""); }

    /// <summary>Used instead of the picture.</summary>
    [Saved]
    public Font? DynamicFont { get => field.IfExists(); set => Set(ref field, value); }

    /// <summary>The style of the engine font.</summary>
    [Saved]
    public FontStyle DynamicStyle { get; set; }

    [Saved]
    public int DefaultSize { get; set; } = 16;

    public bool IsDynamic => DynamicFont is not null;

    /// <summary>What texts are laid out with; none as long as there is neither font nor picture.</summary>
    internal Font? Letters => DynamicFont
        ?? (_pictures ??= Atlas is { Texture: { } texture } atlas && atlas.Find(SpriteName) is { } picture
            ? new(new BitmapGlyphs(BitmapFont, picture, texture)) { Name = Name }
            : null);

    /// <summary>Has all labels with this font built anew, after its atlas or characters were changed.</summary>
    public void MarkChanged()
    {
        _pictures = null;
        WKLabel.NoteFontChange(this);
    }

    private void Set<T>(ref T field, T value)
    {
        field = value;
        MarkChanged();
    }
}
