using Engine.UI.Elements;
using Engine.UI.Fonts;

namespace Client.UI.Texts.Lines;

/// <summary>A text generator that breaks lines by rules of its own, those of Chinese included, before the engine's lays them out.</summary>
/// <param name="passThrough">Leaves everything to the engine's generator.</param>
/// <param name="capacity">How many characters to make room for.</param>
public sealed partial class TextGeneratorEx(bool passThrough, int capacity = 50) : IDisposable
{
    private readonly TextGenerator _generator = new(capacity);
    private (string Text, TextSettings Settings)? _last;
    private bool _lastResult;
    private int _bestFitSize;

    /// <summary>The text of the last generation. Where a line was broken stands the character 11.</summary>
    public string ProcessedText { get; private set; } = "";

    public int BestFitFontSize => passThrough ? _generator.BestFitFontSize : _bestFitSize;

    public ReadOnlySpan<UIVertex> Vertices => _generator.Vertices;

    public ReadOnlySpan<TextCharacter> Characters => _generator.Characters;

    public ReadOnlySpan<TextLine> Lines => _generator.Lines;

    public int VertexCount => _generator.VertexCount;

    public int CharacterCount => _generator.CharacterCount;

    public int VisibleCharacterCount => _generator.VisibleCharacterCount;

    public int LineCount => _generator.LineCount;

    public Rect TextExtents => _generator.TextExtents;

    /// <summary>Lays out a text; does nothing when it is the last one again with equal settings.</summary>
    /// <returns>False without a font.</returns>
    public bool Generate(string text, TextSettings settings)
        => !passThrough && _last == (text, settings) ? _lastResult : GenerateAlways(text, settings);

    public bool GenerateAlways(string text, TextSettings settings)
    {
        _last = (text, settings);
        if (passThrough || !settings.Font.Exists())
        {
            ProcessedText = text;
            return _lastResult = _generator.Generate(text, settings);
        }
        (ProcessedText, int? size) = Prepare(text, ref settings);
        _lastResult = _generator.Generate(WithLineFeeds(ProcessedText), settings);
        _bestFitSize = size ?? _generator.BestFitFontSize;
        return _lastResult;
    }

    public float GetPreferredWidth(string text, TextSettings settings) => _generator.GetPreferredWidth(Resolve(text, settings), settings);

    public float GetPreferredHeight(string text, TextSettings settings) => _generator.GetPreferredHeight(Resolve(text, settings), settings);

    /// <summary>Has the next text laid out even if it is the last one again.</summary>
    public void Invalidate()
    {
        _generator.Invalidate();
        _last = null;
    }

    public void Dispose() => _generator.Dispose();

    private static string WithLineFeeds(string text) => text.Replace(LineWrapper.SoftBreak, '\n');

    /// <summary>The next size to try in the search for the largest one that fits; the same again when it is found.</summary>
    private static int NextSize(int size, float height, int maxHeight, ref int low, ref int high)
    {
        bool fits = height <= maxHeight;
        if (fits ? high <= size : low >= size)
            return size;
        int guess = (int)(size * Math.Sqrt(maxHeight / height));
        if (fits)
        {
            low = Math.Max(low, size) + 1;
            return Math.Min(Math.Max(guess, size + 1), high);
        }
        high = Math.Min(high, size) - 1;
        return Math.Max(Math.Min(guess, size - 1), low);
    }

    private string Resolve(string text, TextSettings settings)
        => !passThrough && settings.RichText ? ResolveMarkup(text, settings) : text;

    /// <summary>Breaks a text into lines and changes the settings so that the engine leaves them as they are.</summary>
    /// <returns>The text, and its size if that was searched.</returns>
    private (string Text, int? Size) Prepare(string text, ref TextSettings settings)
    {
        if (!settings.BestFit || (int)settings.Extents.Y == 0 || settings.HorizontalOverflow == HorizontalOverflow.Overflow)
            return (Break(text, settings.FontSize, ref settings), null);
        (string fitted, int size) = Fit(text, ref settings);
        (settings.BestFit, settings.FontSize) = (false, size);
        return (fitted, size);
    }

    private string Break(string text, int size, ref TextSettings settings)
    {
        if (settings.HorizontalOverflow == HorizontalOverflow.Overflow)
            return Resolve(text, settings);
        string broken = settings.RichText ? WrapRich(text, size, settings) : WrapPlain(text, size, settings);
        settings.HorizontalOverflow = HorizontalOverflow.Overflow;
        return broken;
    }

    private (string Text, int Size) Fit(string text, ref TextSettings settings)
    {
        int low = settings.BestFitMinSize, high = settings.BestFitMaxSize, maxHeight = (int)settings.Extents.Y;
        if (high < low)
            return (Break(text, low, ref settings), low);
        TextSettings original = settings;
        (string Text, int Size)? best = null;
        for (int size = Math.Clamp(settings.FontSize, low, high); ;)
        {
            settings = original;
            string tried = Break(text, size, ref settings);
            float height = _generator.GetPreferredHeight(WithLineFeeds(tried), settings with { FontSize = size, BestFit = false });
            if (height <= maxHeight)
                best = (tried, size);
            int next = NextSize(size, height, maxHeight, ref low, ref high);
            if (next == size)
                return best ?? (tried, size);
            size = next;
        }
    }
}
