using Engine.UI.Elements;
using Engine.UI.Fonts;

namespace Client.UI.Texts.Inline;

/// <summary>Emoji are narrower than their keys, so what follows them in a line moves to the left.</summary>
public sealed partial class InlineText
{
    /// <summary>How much of an emoji's square is left out at each edge, so that its neighbours in the atlas don't show.</summary>
    private const float Inset = 0.03125f * 0.5f;

    public override void PopulateMesh(UIMesh mesh)
    {
        base.PopulateMesh(mesh);
        foreach (HrefInfo link in _links)
            link.Areas.Clear();
        Span<UIVertex> vertices = mesh.Vertices;
        ReadOnlySpan<TextLine> lines = Generator.Lines;
        int placed = 0; // the end of a key may stand in the next line
        for (int i = 0; i < lines.Length && !vertices.IsEmpty; i++)
        {
            int end = i + 1 < lines.Length ? lines[i + 1].Start : vertices.Length / 4;
            placed = PlaceLine(vertices, lines[i].Start, end, placed);
            foreach (HrefInfo link in _links)
                AddArea(link, vertices, lines[i], end);
        }
    }

    /// <summary>Puts the emoji of a line in their places and moves the characters behind them.</summary>
    /// <param name="placed">Up to where the characters are placed already.</param>
    /// <returns>The same for the next line.</returns>
    private int PlaceLine(Span<UIVertex> vertices, int start, int end, int placed)
    {
        float shift = 0f;
        int index = Math.Clamp(placed, start, end);
        if (index > start && index < end)
            shift = vertices[index * 4].Position.X - vertices[start * 4].Position.X;
        Collapse(vertices[(start * 4)..(index * 4)]);
        while (index < end)
        {
            Span<UIVertex> first = vertices.Slice(index * 4, 4);
            float left = first[0].Position.X, side = first[0].Position.Y - first[3].Position.Y;
            int length = FindEmoji(index, out InlineEmojiInfo emoji);
            if (length == 0 || side <= 0f || (index + length) * 4 > vertices.Length) // within a tag, or cut off
            {
                foreach (ref UIVertex vertex in first)
                    vertex.Position -= new Vector3(shift, 0f, 0f);
                index++;
                continue;
            }
            int next = Math.Min(index + length, end);
            float right = vertices[next * 4 - 3].Position.X;
            DrawEmoji(first, emoji, left - shift, side);
            if (next > index + 1)
                shift += right - left - side;
            Collapse(vertices[(index * 4 + 4)..(next * 4)]);
            index += length;
        }
        return index;
    }

    /// <summary>The length of the key that begins at a character of the shown text; 0 when there is none.</summary>
    private int FindEmoji(int index, out InlineEmojiInfo emoji)
    {
        emoji = default;
        if (_display[index] != '[' || (_own ?? _shared) is not { } table)
            return 0;
        int end = index + 1;
        while (end < _display.Length && char.IsAsciiLetterOrDigit(_display[end]))
            end++;
        return end < _display.Length && _display[end] == ']' && table.TryFind(_display.AsSpan(index..(end + 1)), out emoji) ? end + 1 - index : 0;
    }

    private void DrawEmoji(Span<UIVertex> quad, InlineEmojiInfo emoji, float left, float side)
    {
        float top = quad[0].Position.Y + emojiOffset.Y, inset = emoji.Size * Inset;
        left += emojiOffset.X;
        Rect place = new(left - emojiScale, top - side - emojiScale, side + 2f * emojiScale, side + 2f * emojiScale);
        Rect cell = new(emoji.X + inset, emoji.Y + inset, emoji.Size - 2f * inset, emoji.Size - 2f * inset);
        Color32 color = Color32.White with { A = quad[0].Color.A }; // pictures have colours of their own
        Span<Vector2> corners = [new(0f, 1f), new(1f, 1f), new(1f, 0f), new(0f, 0f)];
        for (int i = 0; i < 4; i++)
        {
            quad[i].Position = new(place.Min + place.Size * corners[i], 0f);
            quad[i].Color = color;
            quad[i].TexCoord2 = cell.Min + cell.Size * corners[i];
        }
    }

    /// <summary>Takes characters out of the picture; their quads stay, since effects count them.</summary>
    private static void Collapse(Span<UIVertex> vertices)
    {
        foreach (ref UIVertex vertex in vertices)
            vertex.Position = vertices[0].Position;
    }

    /// <summary>Notes where a line shows a link: as wide as its characters and as high as the line.</summary>
    private void AddArea(HrefInfo link, ReadOnlySpan<UIVertex> vertices, TextLine line, int lineEnd)
    {
        float left = float.MaxValue, right = float.MinValue;
        for (int i = Math.Max(link.Start, line.Start); i < Math.Min(link.End, lineEnd); i++)
        {
            ReadOnlySpan<UIVertex> quad = vertices.Slice(i * 4, 4);
            if (quad[0].Position.X >= quad[1].Position.X)
                continue; // nothing is seen of spaces and tags
            left = MathF.Min(left, quad[0].Position.X);
            right = MathF.Max(right, quad[1].Position.X);
        }
        if (left < right)
            link.Areas.Add(new(left, (line.Top - line.Height) / PixelsPerUnit, right - left, line.Height / PixelsPerUnit));
    }
}
