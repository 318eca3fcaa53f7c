using System.Text;
using Engine.UI.Fonts;

namespace Client.UI.Texts.Lines;

public sealed partial class TextGeneratorEx
{
    private const string SizeTag = "<size=";

    private static readonly RichTextItem StartOfMaterial = new(new("<material>")), EndOfMaterial = new(new("</material>"));

    private readonly StringBuilder _output = new();

    /// <summary>The size to measure an item with: its own grows and shrinks together with that of the text.</summary>
    /// <param name="size">Of the item; negative when it has none of its own.</param>
    /// <param name="baseSize">The size that the text is tried with.</param>
    internal static int ScaleSize(int size, int baseSize, int fontSize, int maxSize)
    {
        if (size < 0)
            return baseSize;
        int usual = baseSize >= fontSize ? fontSize : Math.Min(fontSize, maxSize);
        int scaled = usual == 0 ? 0 : (int)((long)size * baseSize / usual);
        return baseSize >= fontSize ? scaled : Math.Min(size, scaled);
    }

    /// <summary>The parts of a rich text. A "&lt;" that begins no tag is wrapped in an empty one, so that nobody takes it for the beginning of any.</summary>
    private static IEnumerable<RichTextItem> GetItems(string text, FontStyle style)
    {
        foreach (RichTextSpanInfo span in RichTextHelper.ParseSpans(text, style.HasFlag(FontStyle.Bold), style.HasFlag(FontStyle.Italic)))
        {
            if (!span.IsText)
            {
                yield return new(span.Text);
                continue;
            }
            FontStyle own = (span.Bold ? FontStyle.Bold : FontStyle.Normal) | (span.Italic ? FontStyle.Italic : FontStyle.Normal);
            RichTextItem item = new(span.Text, IsText: true, own, span.Size);
            int start = 0;
            for (int i = 0; i < span.Text.Length; i++)
            {
                if (span.Text[i] != '<')
                    continue;
                yield return item with { Text = span.Text[start..i] };
                yield return StartOfMaterial;
                yield return item with { Text = span.Text[i..(i + 1)] };
                yield return EndOfMaterial;
                start = i + 1;
            }
            yield return item with { Text = span.Text[start..] };
        }
    }

    private string ResolveMarkup(string text, TextSettings settings)
    {
        _output.Clear();
        foreach (RichTextItem item in GetItems(text, settings.FontStyle))
            _output.Append(item.Text.Characters);
        return _output.ToString();
    }

    private string WrapRich(string text, int size, TextSettings settings) => Wrap(GetItems(text, settings.FontStyle), size, settings);

    private string WrapPlain(string text, int size, TextSettings settings)
        => Wrap([new(new(text), IsText: true, settings.FontStyle, settings.FontSize)], size, settings);

    private string Wrap(IEnumerable<RichTextItem> items, int baseSize, TextSettings settings)
    {
        _output.Clear();
        LineWrapper wrapper = new(_output, (int)settings.Extents.X);
        foreach (RichTextItem item in items)
        {
            if (!item.IsText)
            {
                if (item.Text.Characters.StartsWith(SizeTag))
                    _output.Append($"{SizeTag}{Scaled(RichTextHelper.SizeOf(item.Text[SizeTag.Length..^1]))}>");
                else
                    _output.Append(item.Text.Characters);
                continue;
            }
            int size = Scaled(item.Size);
            foreach (char character in item.Text.Characters)
                wrapper.Add(character, settings.Font!.TryGetCharacter(character, out CharacterInfo info, size, item.Style) ? info.Advance : 0);
        }
        return _output.ToString();

        int Scaled(int size) => ScaleSize(size, baseSize, settings.FontSize, settings.BestFitMaxSize);
    }

    /// <summary>A piece of a rich text: characters with their look, or a tag.</summary>
    private readonly record struct RichTextItem(RichTextSlice Text, bool IsText = false, FontStyle Style = FontStyle.Normal, int Size = 0);
}
