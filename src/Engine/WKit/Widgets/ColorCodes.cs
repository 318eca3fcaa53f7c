using System.Text;

namespace Engine.WKit.Widgets;

/// <summary>Reads the colour codes of a text: "[rrggbb]" begins a colour, "[-]" ends the last one that was begun.</summary>
/// <remarks>A backslash shows the next character as it is. Other brackets are text.</remarks>
internal static class ColorCodes
{
    private const int CodeLength = 8;

    private static readonly StringBuilder Shown = new();
    private static readonly Stack<Color32> Open = [];

    /// <summary>The text without its codes.</summary>
    /// <param name="changes">Gets where another colour begins; none is the label's own.</param>
    public static string Read(string text, List<(int Start, Color32? Color)> changes)
    {
        Shown.Clear();
        Open.Clear();
        for (int i = 0; i < text.Length; i++)
        {
            ReadOnlySpan<char> rest = text.AsSpan(i);
            if (rest is ['[', _, _, _, _, _, _, ']', ..] && Color32.TryParse(rest[1..(CodeLength - 1)], out Color32 color))
            {
                Open.Push(color);
                changes.Add((Shown.Length, color));
                i += CodeLength - 1;
            }
            else if (rest.StartsWith("[-]") && Open.TryPop(out _))
            {
                changes.Add((Shown.Length, Open.TryPeek(out Color32 outer) ? outer : null));
                i += 2;
            }
            else
                Shown.Append(rest is ['\\', _, ..] ? text[++i] : text[i]);
        }
        return Shown.ToString();
    }
}
