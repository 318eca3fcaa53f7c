using Engine.UI.Elements;
using Engine.UI.Fonts;

namespace Client.UI.Texts.Inline;

public sealed partial class InlineText
{
    /// <summary>How much of an emoji's square is left out at each edge, so that its neighbours in the atlas don't show.</summary>
    private const float Inset = 0.03125f * 0.5f;

    public override void PopulateMesh(UIMesh mesh)
    {
        base.PopulateMesh(mesh);
        Span<UIVertex> vertices = mesh.Vertices;
        foreach (PlacedEmoji emoji in _emoji)
        {
            if (emoji.Index * 4 >= vertices.Length)
                break; // the text was cut off
            Draw(emoji.Info, vertices.Slice(emoji.Index * 4, 4), Generator.Characters[emoji.Index].Width / PixelsPerUnit);
        }
        foreach (HrefInfo link in _links)
            FindAreas(link, vertices);
    }

    /// <param name="quad">That of the character which keeps the place free: without size, at its lower left corner.</param>
    /// <param name="side">Of the place.</param>
    private void Draw(InlineEmojiInfo emoji, Span<UIVertex> quad, float side)
    {
        float inset = emoji.Size * Inset;
        Vector2 corner = quad[0].Position.AsVector2() + emojiOffset - new Vector2(emojiScale);
        Vector2 size = new(side + 2f * emojiScale), cell = new(emoji.X + inset, emoji.Y + inset), cellSize = new(emoji.Size - 2f * inset);
        Color32 color = Color32.White with { A = quad[0].Color.A }; // pictures have colours of their own
        ReadOnlySpan<Vector2> corners = [new(0f, 1f), new(1f, 1f), new(1f, 0f), new(0f, 0f)];
        for (int i = 0; i < 4; i++)
            quad[i] = new(new(corner + size * corners[i], 0f), color, TexCoord2: cell + cellSize * corners[i]);
    }

    /// <summary>Notes where a link is seen: on each of its lines as wide as its characters and as high as the line.</summary>
    private void FindAreas(HrefInfo link, ReadOnlySpan<UIVertex> vertices)
    {
        link.Areas.Clear();
        ReadOnlySpan<TextLine> lines = Generator.Lines;
        for (int line = 0; line < lines.Length; line++)
        {
            int end = Math.Min(link.End, line + 1 < lines.Length ? lines[line + 1].Start : vertices.Length / 4);
            float left = float.MaxValue, right = float.MinValue;
            for (int i = Math.Max(link.Start, lines[line].Start); i < end; i++)
            {
                (float from, float to) = (vertices[i * 4].Position.X, vertices[i * 4 + 1].Position.X);
                if (from >= to)
                    continue; // nothing is seen of spaces and tags
                left = MathF.Min(left, from);
                right = MathF.Max(right, to);
            }
            if (left < right)
                link.Areas.Add(new(left, (lines[line].Top - lines[line].Height) / PixelsPerUnit, right - left, lines[line].Height / PixelsPerUnit));
        }
    }
}
