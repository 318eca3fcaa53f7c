using System.Runtime.InteropServices;
using Engine.UI.Elements;

namespace Engine.UI.Fonts;

/// <summary>Lays out a text: breaks it into lines, places its characters and makes their quads.</summary>
/// <remarks>
/// There is one quad for each UTF-16 unit of the text, in its order, also for spaces, line feeds and tags, whose quads have
/// no size; one more stands at the end and isn't for drawing. A quad's corners run from the upper left clockwise. Text
/// that its area cuts off has no quads, nor has what goes beyond <see cref="TextLayout.LongestText"/>. All lengths are in
/// pixels, from the area's pivot, with y upwards.
/// </remarks>
[NotForScripts]
public sealed class TextGenerator : IDisposable
{
    private readonly List<UIVertex> _vertices;
    private readonly List<TextCharacter> _characters = [];
    private readonly List<TextLine> _lines = [];
    private readonly TextLayout _layout = new();

    private string? _text;
    private TextSettings _settings;
    private int _fontVersion;
    private string? _measuredText;
    private TextSettings _measuredSettings;
    private int _measuredVersion;
    private Vector2 _measuredSize;

    public TextGenerator() : this(50) { }

    /// <param name="capacity">How many characters to make room for.</param>
    public TextGenerator(int capacity) => _vertices = new(Math.Max(capacity + 1, 1) * 4);

    public ReadOnlySpan<UIVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);

    /// <summary>One for each UTF-16 unit that was placed, and one for the end of the text.</summary>
    public ReadOnlySpan<TextCharacter> Characters => CollectionsMarshal.AsSpan(_characters);

    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(_lines);

    public int VertexCount => _vertices.Count;

    public int CharacterCount => _characters.Count;

    /// <summary>Without the one for the end of the text.</summary>
    public int VisibleCharacterCount => Math.Max(_characters.Count - 1, 0);

    public int LineCount => _lines.Count;

    /// <summary>The area that the lines cover.</summary>
    public Rect TextExtents { get; private set; }

    /// <summary>The size that was used, in the units of the settings.</summary>
    public int BestFitFontSize { get; private set; }

    /// <summary>Whether the font has changed since the text was laid out: letters that it lacks are found in another one some frames later.</summary>
    internal bool IsOutdated => _text is not null && _settings.Font.Exists() && _settings.Font.Version != _fontVersion;

    /// <summary>Lays out a text; does nothing when it is the last one again with equal settings.</summary>
    /// <returns>False without a font.</returns>
    public bool Generate(string text, TextSettings settings)
    {
        if (text == _text && settings == _settings && settings.Font is { } last && last.Version == _fontVersion)
            return true;
        _vertices.Clear();
        _characters.Clear();
        _lines.Clear();
        _text = null;
        if (!settings.Font.Exists())
            return false;
        for (int attempt = 0; attempt < 2; attempt++) // again when the characters no longer found room in the texture
        {
            _fontVersion = settings.Font.Version;
            BestFitFontSize = settings.BestFit ? FindBestFit(text, settings) : settings.FontSize;
            _layout.Run(text, settings, BestFitFontSize, settings.Extents.X);
            if (_fontVersion == settings.Font.Version)
                break;
        }
        _fontVersion = settings.Font.Version;
        Place(settings);
        _layout.Clear();
        _vertices.GiveBackRoom();
        _characters.GiveBackRoom();
        _lines.GiveBackRoom();
        (_text, _settings) = (text, settings);
        return true;
    }

    /// <summary>How wide the text is when its lines are as long as they like.</summary>
    public float GetPreferredWidth(string text, TextSettings settings)
        => Measure(text, settings with { Extents = Vector2.Zero }).X;

    /// <summary>How high the text is within the width of its area.</summary>
    public float GetPreferredHeight(string text, TextSettings settings) => Measure(text, settings).Y;

    /// <summary>Has the next text laid out even if it is the last one again.</summary>
    public void Invalidate() => _text = _measuredText = null;

    public void Dispose()
    {
        Invalidate();
        _vertices.Clear();
        _characters.Clear();
        _lines.Clear();
    }

    private Vector2 Measure(string text, TextSettings settings)
    {
        if (!settings.Font.Exists())
            return Vector2.Zero;
        if (text == _measuredText && settings == _measuredSettings && settings.Font.Version == _measuredVersion)
            return _measuredSize;
        _layout.Run(text, settings, settings.FontSize, settings.Extents.X);
        (_measuredText, _measuredSettings, _measuredSize) = (text, settings, new(_layout.Width, _layout.Height));
        _measuredVersion = settings.Font.Version;
        _layout.Clear();
        return _measuredSize;
    }

    /// <summary>The largest size with which the text fits, or the smallest when none does.</summary>
    private int FindBestFit(string text, TextSettings settings)
    {
        int low = Math.Max(settings.BestFitMinSize, 1), high = Math.Max(settings.BestFitMaxSize, low);
        Vector2 area = settings.Extents * settings.ScaleFactor;
        while (low < high)
        {
            int size = (low + high + 1) / 2;
            _layout.Run(text, settings, size, settings.Extents.X);
            bool fits = _layout.Height <= area.Y && _layout.Width <= area.X && !_layout.HasBrokenWords;
            (low, high) = fits ? (size, high) : (low, size - 1);
        }
        return low;
    }

    private void Place(TextSettings settings)
    {
        Vector2 area = settings.Extents * settings.ScaleFactor;
        Vector2 lowerLeft = -area * settings.Pivot;
        float across = (int)settings.Alignment % 3 * 0.5f, down = (int)settings.Alignment / 3 * 0.5f;
        int lineCount = settings.VerticalOverflow == VerticalOverflow.Truncate ? _layout.LinesWithin(area.Y) : _layout.Lines.Length;
        float height = _layout.HeightOf(lineCount), free = area.Y - height;
        int end = lineCount > 0 ? _layout.Lines[lineCount - 1].End : 0;
        _characters.EnsureCapacity(end + 1);
        _vertices.EnsureCapacity((end + 1) * 4);
        if (settings.AlignByGeometry && lineCount > 0)
        {
            // What is empty above the first line and below the last one doesn't count.
            (float above, float below) = _layout.EmptyEdges(lineCount);
            down = (free + above + below) * down - above;
        }
        else
            down *= free;
        float top = MathF.Round(lowerLeft.Y + area.Y - down), y = top, left = float.MaxValue, right = float.MinValue;
        foreach (LayoutLine line in _layout.Lines[..lineCount])
        {
            (float inkLeft, float inkRight) = settings.AlignByGeometry ? _layout.InkOf(line) : (0f, line.Width);
            float x = MathF.Round(lowerLeft.X + (area.X - (inkRight - inkLeft)) * across - inkLeft);
            left = MathF.Min(left, x);
            right = MathF.Max(right, x + line.Width);
            _lines.Add(new(line.Start, y, line.Height));
            float baseline = y - line.Ascent;
            for (int i = line.Start; i < line.End; i++)
                AddCharacter(settings, i, x, y, baseline);
            if (_lines.Count == lineCount)
            {
                _characters.Add(new(new(x + line.EndX, y), 0f));
                AddEmptyQuad(new(x + line.EndX, baseline), Color32.White);
            }
            y -= line.Step;
        }
        TextExtents = new(left, top - height, right - left, height);
    }

    private void AddCharacter(TextSettings settings, int index, float lineX, float lineTop, float baseline)
    {
        ref readonly LayoutCharacter character = ref _layout.Characters[index];
        Glyph glyph = character.Glyph;
        float x = lineX + character.X;
        _characters.Add(new(new(x, lineTop), character.Advance, character.RunsLeft));
        Color32 color = character.Color is { } own ? own with { A = (byte)(own.A * settings.Color.A) } : settings.Color;
        if (glyph.Width == 0)
        {
            AddEmptyQuad(new(x, baseline - character.Foot), color);
            return;
        }
        Rect area = new(x + glyph.X, baseline + glyph.Y, glyph.Width, glyph.Height);
        Rect texCoords = settings.Font!.TexCoordsOf(glyph);
        if (character.IsMirrored)
        {
            area.X = x + glyph.Advance - glyph.X - glyph.Width;
            texCoords = new(texCoords.XMax, texCoords.YMin, -texCoords.Width, texCoords.Height);
        }
        _vertices.Add(new(new(area.XMin, area.YMax, 0f), color, new(texCoords.XMin, texCoords.YMax)));
        _vertices.Add(new(new(area.XMax, area.YMax, 0f), color, new(texCoords.XMax, texCoords.YMax)));
        _vertices.Add(new(new(area.XMax, area.YMin, 0f), color, new(texCoords.XMax, texCoords.YMin)));
        _vertices.Add(new(new(area.XMin, area.YMin, 0f), color, new(texCoords.XMin, texCoords.YMin)));
    }

    private void AddEmptyQuad(Vector2 position, Color32 color)
    {
        for (int corner = 0; corner < 4; corner++)
            _vertices.Add(new(new(position, 0f), color));
    }
}
