/*
 * Shows a label's HTML text and lays objects over it for its links and pictures. ReadText takes
 * the markup apart and keeps the links and pictures, whose positions count characters of the shown
 * text. OnLateFrame compares the finished layout with what the parts were made for, and on a
 * difference destroys them all and builds new ones. Build therefore needs a layout made from the
 * same text that ReadText read last.
 */
using Engine.Collisions;
using Engine.Rendering.Textures;
using Engine.UI.Fonts;
using Engine.WKit.Widgets;

namespace Engine.WKit.Html;

/// <summary>A label whose text may hold HTML: colours, links that can be clicked, and pictures.</summary>
/// <remarks>
/// Links and pictures are objects below the label, a link one for each of its lines. What a link does and how pictures are
/// loaded is said by <see cref="HtmlTextSettings"/>.
/// </remarks>
[ForScripts]
public sealed class WKHtmlLabel : WKLabel
{
    /// <summary>All links together are made of so many pieces at most: a link of a hostile text may run over thousands of lines.</summary>
    private const int MostLinkPieces = 128;

    private readonly HtmlText _html = new();
    private readonly List<WKWidget> _parts = []; // the links and pictures
    /// <summary>
    /// Link positions index this string, not Text, which still has its tags.
    /// </summary>
    private string _shownText = "";
    /// <summary>
    /// Null while no parts stand, which makes the next laid out frame build them.
    /// </summary>
    private (string Html, TextSettings Settings, int FontVersion, Color Color)? _built; // what the parts were made for

    public override void OnDisable()
    {
        RemoveParts();
        base.OnDisable();
    }

    public override void OnLateFrame()
    {
        base.OnLateFrame();
        if (LayOut(out TextSettings settings) is not { } letters)
        {
            RemoveParts();
            return;
        }
        (string, TextSettings, int, Color) wanted = (Text, settings, settings.Font!.Version, Color.WithAlpha(1f));
        // The colour is compared at full alpha, so fading a label rebuilds nothing; the loop below
        // hands the alpha to the parts each frame.
        if (_built != wanted)
        {
            RemoveParts();
            Build(letters, settings);
            // Noted only after Build returns: if a callback throws there, the next frame clears
            // the half-made parts and tries again.
            _built = wanted;
        }
        foreach (WKWidget part in _parts)
            part.IfExists()?.Alpha = Alpha;
    }

    private protected override string ReadText(List<(int Start, Color32? Color)> colors)
    {
        _shownText = _html.Read(Text);
        colors.AddRange(_html.Colors);
        return _shownText;
    }

    private void RemoveParts()
    {
        foreach (WKWidget part in _parts)
            part.IfExists()?.GameObject.Destroy();
        _parts.Clear();
        _built = null;
    }

    private void Build(TextGenerator letters, TextSettings settings)
    {
        // Links go first, so that _parts holds only link pieces while AddLink counts it against
        // MostLinkPieces.
        foreach (HtmlLink link in _html.Links)
            AddLink(link, letters, settings);
        foreach (HtmlPicture picture in _html.Pictures)
        {
            // A picture whose mark the layout doesn't show has no character to take a place from.
            if (picture.Index < letters.VisibleCharacterCount)
                AddPicture(picture, letters, settings);
        }
    }

    private void AddLink(HtmlLink link, TextGenerator letters, TextSettings settings)
    {
        List<GameObject> pieces = [];
        for (int line = 0; line < letters.LineCount && _parts.Count < MostLinkPieces; line++)
        {
            int start = Math.Max(link.Start, letters.Lines[line].Start);
            int lineEnd = line + 1 < letters.LineCount ? letters.Lines[line + 1].Start : letters.VisibleCharacterCount;
            // Cuts the link to this line. With lines starting at 0 and 8, a link from 3 to 12
            // gives 3..8 and then 8..12. A line that it doesn't touch, or where only white space
            // is left, gets no piece.
            ReadOnlySpan<char> text = start < Math.Min(link.End, lineEnd) ? _shownText.AsSpan(start..Math.Min(link.End, lineEnd)).TrimEnd() : [];
            if (text.Length == 0)
                continue;
            float left = float.MaxValue; // Arabic begins on the right
            foreach (TextCharacter letter in letters.Characters.Slice(start, text.Length))
                left = MathF.Min(left, letter.Position.X);
            // The layout measures in scaled units; dividing by the scale factor gives the label's
            // own.
            WKLabel label = AddPart<WKLabel>("link", letters.Characters[start].Position with { X = left } / settings.ScaleFactor);
            (label.Font, label.FontSize, label.FontStyle) = (Font, letters.BestFitFontSize, FontStyle);
            (label.EffectStyle, label.EffectColor) = (EffectStyle, EffectColor);
            (label.Text, label.Overflow, label.Color) = (text.ToString(), LabelOverflow.ResizeFreely, link.Color ?? Color);
            // The piece hangs from its upper left corner with y pointing up, so the middle of its
            // area lies at half the width and minus half the height.
            BoxCollider area = label.GameObject.AddComponent<BoxCollider>();
            (area.Size, area.Center) = (new(label.Width, label.Height, 0f), new(label.Width / 2f, -label.Height / 2f, 0f));
            label.GameObject.AddComponent<WKitLinkText>().Target = GameObject;
            HtmlTextSettings.Current.AddItem(label.GameObject).param = link.Param;
            pieces.Add(label.GameObject);
        }
        // A second pass, since each piece must know all the others: pointing at one line of a link
        // colours its every line.
        foreach (GameObject piece in pieces)
        {
            Color color = link.Color ?? Color;
            UIButtonColorExt colors = piece.AddComponent<UIButtonColorExt>();
            colors.tweenTargets.AddRange(pieces);
            colors.hover = HtmlTextSettings.Current.LinkHoverColor;
            colors.pressed = (color * HtmlTextSettings.Current.LinkPressedFactor).WithAlpha(color.A);
        }
    }

    /// <summary>Shows a picture in the square that the text keeps free for it.</summary>
    private void AddPicture(HtmlPicture picture, TextGenerator letters, TextSettings settings)
    {
        object? asset = picture.Path.Length > 0 ? HtmlTextSettings.Current.ImageLoader?.Invoke(picture.Path) : null;
        Vector2 size = asset switch
        {
            Texture texture => new(texture.Width, texture.Height),
            Sprite sprite => sprite.Rect.Size,
            _ => Vector2.Zero,
        };
        if (size.X <= 0f || size.Y <= 0f)
        {
            HtmlTextSettings.Current.Logger?.Invoke(2, $"no picture at {picture.Path}");
            return;
        }
        int line = 0;
        while (line + 1 < letters.LineCount && letters.Lines[line + 1].Start <= picture.Index)
            line++;
        TextCharacter character = letters.Characters[picture.Index];
        Vector2 center = (character.Position + new Vector2(character.Width, -letters.Lines[line].Height) / 2f) / settings.ScaleFactor;
        WKWidget widget;
        if (asset is Texture whole)
        {
            WKTexture shown = AddPart<WKTexture>("picture", center);
            shown.Texture = whole;
            widget = shown;
        }
        else
        {
            WKSprite2D shown = AddPart<WKSprite2D>("picture", center);
            shown.Sprite = (Sprite)asset!;
            widget = shown;
        }
        // The longer side becomes the font size and the other keeps the proportion: 200 by 100 at
        // size 20 becomes 20 by 10.
        size *= letters.BestFitFontSize / MathF.Max(size.X, size.Y);
        (widget.Pivot, widget.Width, widget.Height) = (WKPivot.Center, (int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y));
    }

    private T AddPart<T>(string name, Vector2 position) where T : WKWidget
    {
        GameObject part = new(name) { Layer = GameObject.Layer, IsTransient = true };
        part.Transform.SetParent(Transform, keepWorldPlacement: false);
        part.Transform.LocalPosition = new(position, 0f);
        T widget = part.AddComponent<T>();
        (widget.Pivot, widget.Depth) = (WKPivot.TopLeft, Depth);
        // Registering the part here is what lets RemoveParts destroy it and the frame loop fade
        // it.
        _parts.Add(widget);
        return widget;
    }
}
