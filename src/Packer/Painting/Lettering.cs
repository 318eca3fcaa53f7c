using System.Numerics;
using Engine.Maths;
using Engine.UI.Fonts;

namespace Packer.Painting;

/// <summary>Writes into pictures with the font of the game. Any thread.</summary>
internal static class Lettering
{
    private static readonly Lock Turn = new(); // a font draws for one at a time

    /// <summary>How far the pen goes on behind a letter, in pixels.</summary>
    public static int AdvanceOf(char letter, int size, FontStyle style)
    {
        lock (Turn)
        {
            return Font.Default.TryGetCharacter(letter, out CharacterInfo info, size, style)
                ? info.Advance
                : throw new InvalidOperationException($"The font has no {letter}");
        }
    }

    /// <param name="center">The middle of its base line.</param>
    /// <param name="size">In pixels.</param>
    /// <param name="spacing">Pixels between the letters, more than usual.</param>
    /// <param name="style">Whether they are bold.</param>
    public static void Write(
        this Picture picture, string text, Vector2 center, int size, Paint paint, float spacing = 0f, FontStyle style = FontStyle.Normal)
    {
        lock (Turn)
        {
            Font font = Font.Default;
            font.RequestCharacters(text, size, style);
            CharacterInfo[] letters = Array.ConvertAll(
                text.ToCharArray(), letter => font.TryGetCharacter(letter, out CharacterInfo info, size, style) ? info : default);
            float pen = center.X - (letters.Sum(letter => letter.Advance + spacing) - spacing) / 2f;
            foreach (CharacterInfo letter in letters)
            {
                Draw(picture, font, letter, new(pen, center.Y), paint);
                pen += letter.Advance + spacing;
            }
        }
    }

    private static void Draw(Picture picture, Font font, CharacterInfo letter, Vector2 pen, Paint paint)
    {
        Rect bounds = letter.Bounds;
        int left = (int)(letter.TexCoords.X * font.Texture.Width + 0.5f), bottom = (int)(letter.TexCoords.Y * font.Texture.Height + 0.5f);
        for (int y = 0; y < (int)bounds.Height; y++)
        {
            for (int x = 0; x < (int)bounds.Width; x++)
            {
                float coverage = font.Texture.GetPixel(left + x, bottom + y).A / 255f;
                (int column, int row) = ((int)(pen.X + bounds.X) + x, (int)(pen.Y - bounds.Y) - 1 - y);
                picture.Dot(column, row, paint(new(column + 0.5f, row + 0.5f)), coverage);
            }
        }
    }
}
