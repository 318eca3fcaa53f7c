/*
 * Paints a person's head and shoulders from a Look, layer upon layer. Later shapes cover earlier
 * ones, so the order of the calls is what puts long hair, buns and tail behind the head and the
 * fringe and hat in front. Shapes are functions of a point in pixels, with y growing downwards.
 */
using System.Numerics;
using Engine.Maths;
using Packer.Painting;

namespace Packer.Characters;

/// <summary>A person's face as a picture, for bubbles and lists.</summary>
internal static class Portrait
{
    /// <summary>
    /// The places below are pixels of a picture this large and do not grow with it.
    /// </summary>
    private const int Size = 320;

    public static Picture Of(Look look)
    {
        Vector2 head = new(160f, 166f);
        Shape skull = Shapes.Ellipse(head, new(108f, 118f));
        Color shadow = Color.Lerp(look.Skin, Palette.Rose, 0.3f);
        Picture picture = new Picture(Size, Size).Fill(point => Color.Lerp(Palette.Dawn, Palette.Sea, Scalar.Clamp01(point.Y / Size) * 0.55f));
        if (look.HairKind == HairKind.Long)
            picture.Fill(Shapes.RoundedBox(new(38f, 50f), new(282f, 330f), 96f), look.Hair, 2f);
        if (look.HairKind == HairKind.Buns)
            picture.Fill(Shapes.Circle(new(66f, 62f), 40f).With(Shapes.Circle(new(254f, 62f), 40f)), look.Hair, 2f);
        if (look.HairKind == HairKind.Tail)
            picture.Fill(Shapes.Circle(new(180f, 42f), 27f), look.Hair, 2f);
        picture.Fill(Shapes.RoundedBox(new(122f, 240f), new(198f, 330f), 20f), shadow, 2f);
        picture.Fill(Shapes.Ellipse(new(160f, 356f), new(150f, 84f)), look.Tunic, 2f);
        picture.Fill(Shapes.Line(new(112f, 276f), new(160f, 322f), 13f).With(Shapes.Line(new(208f, 276f), new(160f, 322f), 13f)), look.Trim, 2f);
        if (look.Scarf is { } scarf)
            picture.Fill(Shapes.Ellipse(new(160f, 286f), new(88f, 34f)), scarf, 2f);
        picture.Fill(skull, look.Skin, 2f);
        // The second shape follows the jaw: its edge is at 240 in the middle and rises to 190 at
        // 100 pixels to the side. Painted before the mouth, which would otherwise vanish.
        if (look.HasBeard)
            picture.Fill(Shapes.Ellipse(head + new Vector2(0f, 92f), new(70f, 52f)).With(skull.Within(Shapes.Below(x => head.Y + 74f - MathF.Abs(x - head.X) * 0.5f))), look.Hair, 2f);
        picture.Lay(Eyes(look.Face), (int)head.X - 128, (int)head.Y - 70, opacity: 1f);
        // A band 6 pixels thick along a parabola, at 253 in the middle and 244 at the corners; the
        // ellipse below cuts off the rest of the curve.
        Shape smile = point => MathF.Abs(point.Y - head.Y - 78f - 9f * (1f - MathF.Pow((point.X - head.X) / 24f, 2f))) - 3f;
        picture.Fill(smile.Within(Shapes.Ellipse(head + new Vector2(0f, 82f), new(24f, 30f))), Color.Lerp(Palette.Rose, Palette.Ink, 0.45f), 2f);
        Shape face = Shapes.Ellipse(head + new Vector2(0f, 52f), new(118f, 128f));
        // Moves the face's upper edge down by the length of the strand there: from 90 to 108 in
        // the middle.
        Shape belowFringe = point => face(point - new Vector2(0f, Strand(point.X - head.X)));
        picture.Fill(Shapes.Ellipse(head, new(116f, 126f)).Without(belowFringe), look.Hair, 2f);
        if (look.HasHat)
        {
            Color straw = Color.Lerp(Palette.Sand, Palette.Gold, 0.35f);
            picture.Fill(Shapes.Ellipse(new(160f, 62f), new(84f, 56f)), straw, 2f);
            picture.Fill(Shapes.Ellipse(new(160f, 88f), new(156f, 26f)), Color.Lerp(straw, Palette.Wood, 0.25f), 2f);
            picture.Fill(Shapes.Ellipse(new(160f, 82f), new(154f, 22f)), straw, 2f);
        }
        return picture;
    }

    /// <summary>How far the hair hangs down at a place of the forehead: in strands with pointed ends.</summary>
    private static float Strand(float x) => 18f * MathF.Abs(Scalar.Repeat(x / 24f, 2f) - 1f);

    /// <summary>Both eyes, open, out of their sheet.</summary>
    private static Picture Eyes(FaceKind face)
    {
        // Only as large as one pair of eyes, so just the sheet's upper left corner remains.
        Picture eyes = new(256, 128);
        eyes.Lay(Face.EyeSheet(face), 0, 0, opacity: 1f);
        return eyes;
    }
}
