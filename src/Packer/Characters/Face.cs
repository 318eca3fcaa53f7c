/*
 * Makes the eyes and mouth of a person: curved meshes that fit the head, and the pictures painted
 * for them. Eyes and Mouth cut their pieces from the head's ellipsoid through Patch, using the
 * sizes in Body. EyeSheet and MouthSheet paint the expressions side by side in one wide picture,
 * with lengths in pixels and Y running down. A shape here is a function of a point that is
 * negative inside, and later fills cover earlier ones.
 */
using System.Numerics;
using Engine.Maths;
using Engine.Rendering.Meshes;
using Packer.Painting;

namespace Packer.Characters;

/// <summary>Eyes and mouth: pictures that lie on the head like a skin, with a sheet of expressions each.</summary>
internal static class Face
{
    /// <summary>
    /// Eye tells the pictures apart by their index, 0 to 4, so another expression needs its own
    /// branches there.
    /// </summary>
    public const int EyePictures = 5;
    public const int MouthPictures = 6;

    private const int Size = 128;

    /// <summary>Both eyes with their brows.</summary>
    public static Mesh Eyes() => Patch(new(-0.118f, -0.052f), new(0.118f, 0.066f));

    /// <summary>
    /// A square picture lies on an area of 0.084 by 0.064, so a painted mouth appears about 1.3
    /// times wider than on the sheet.
    /// </summary>
    public static Mesh Mouth() => Patch(new(-0.042f, -0.118f), new(0.042f, -0.054f));

    /// <summary>Open, half closed, closed, smiling, startled.</summary>
    public static Picture EyeSheet(FaceKind kind)
    {
        EyeStyle style = StyleOf(kind);
        Picture sheet = new(EyePictures * Size * 2, Size);
        for (int picture = 0; picture < EyePictures; picture++)
        {
            // In picture 0 the eyes are at X 66 and 190. Side 1 is the right half of the picture,
            // which ends up on the person's left eye because Patch mirrors the texture.
            foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
                Eye(sheet, new(picture * Size * 2 + Size + side * 62f, 76f), side, picture, style);
        }
        return sheet;
    }

    /// <summary>At rest, a little open, open, wide, round, smiling.</summary>
    public static Picture MouthSheet()
    {
        Picture sheet = new(MouthPictures * Size, Size);
        for (int picture = 0; picture < MouthPictures; picture++)
        {
            Vector2 middle = new(picture * Size + Size / 2f, 62f);
            // Half the width and height of the opening. Pictures 0 and 5 get zero, which stands
            // for closed lips and is drawn as a line.
            Vector2 open = picture switch { 1 => new(17f, 9f), 2 => new(22f, 18f), 3 => new(27f, 26f), 4 => new(15f, 20f), _ => default };
            if (open == default)
            {
                float width = picture == 5 ? 34f : 21f, bend = picture == 5 ? 15f : 6f;
                // A parabola with a stroke of 3.8 to either side. For the smile, the middle lies
                // 7.5 below the centre and the corners 7.5 above it. The curve has no ends of its
                // own, so the ellipse in the next step cuts it off.
                Shape line = point => MathF.Abs(point.Y - middle.Y - bend * (1f - MathF.Pow((point.X - middle.X) / width, 2f)) + bend / 2f) - 3.8f;
                sheet.Fill(line.Within(Shapes.Ellipse(middle, new(width, 40f))), Color.Lerp(Palette.Rose, Palette.Ink, 0.45f), 2f);
                continue;
            }
            Shape lips = Shapes.Ellipse(middle, open);
            sheet.Fill(lips, Color.Lerp(Palette.Rose, Palette.Ink, 0.6f), 2f);
            // Moved down by 0.9 of the opening's half height and cut by the lips, so only its
            // upper part shows; in picture 3 it begins 2.6 below the middle.
            sheet.Fill(lips.Within(Shapes.Ellipse(middle + new Vector2(0f, open.Y * 0.9f), open * 0.8f)), Palette.Rose, 2f);
        }
        return sheet;
    }

    /// <summary>
    /// Kinds without a case of their own get the brow and lid that EyeStyle has by default.
    /// </summary>
    private static EyeStyle StyleOf(FaceKind kind) => kind switch
    {
        FaceKind.Calm => new(new(23f, 23f), Palette.DarkWood) { BrowHeight = 36f, BrowBend = 3f, BrowWidth = 4.6f, Lid = 0.5f },
        FaceKind.Gentle => new(new(22f, 28f), Palette.Moss) { BrowHeight = 50f, BrowBend = 13f, BrowWidth = 2.4f, HasLongLashes = true },
        FaceKind.Old => new(new(16f, 17f), Palette.Night) { BrowHeight = 33f, BrowBend = 11f, BrowWidth = 7.5f, Brow = Palette.Paper, HasWrinkles = true },
        _ => new(new(21f, 30f), Palette.Sea),
    };

    /// <summary>
    /// Paints from back to front: brow and wrinkles, then either a closed lid or the white, iris,
    /// pupil, shine and lashes.
    /// </summary>
    private static void Eye(Picture sheet, Vector2 middle, float side, int picture, EyeStyle style)
    {
        Color lash = Palette.Ink;
        Vector2 size = style.Size;
        // Startled eyes lift the brow by 8, smiling ones by 4.
        float browHeight = style.BrowHeight + (picture == 4 ? 8f : picture == 3 ? 4f : 0f);
        Shape brow = point => MathF.Abs(point.Y - middle.Y + browHeight - style.BrowBend * MathF.Pow((point.X - middle.X - side * 2f) / 24f, 2f)) - style.BrowWidth;
        sheet.Fill(brow.Within(Shapes.Ellipse(middle + new Vector2(side * 2f, -browHeight), new(24f, 20f))), style.Brow ?? Color.Lerp(lash, Palette.Wood, 0.25f), 2f);
        if (style.HasWrinkles)
        {
            Color line = Color.Lerp(Palette.Rose, Palette.Wood, 0.6f).WithAlpha(0.75f);
            Vector2 corner = middle + new Vector2(side * 25f, 2f);
            sheet.Fill(Shapes.Line(corner, corner + new Vector2(side * 13f, -8f), 2.6f).With(Shapes.Line(corner + new Vector2(0f, 6f), corner + new Vector2(side * 13f, 9f), 2.6f)), line, 2f);
            Shape bag = point => MathF.Abs(point.Y - middle.Y - 27f + 7f * MathF.Pow((point.X - middle.X) / 18f, 2f)) - 1.3f;
            sheet.Fill(bag.Within(Shapes.Ellipse(middle + new Vector2(0f, 24f), new(17f, 12f))), line, 2f);
        }
        if (picture is 2 or 3)
        {
            float bend = picture == 3 ? -15f : 11f; // a smile lifts the lid, sleep lowers it
            // The ends stay 4 below the middle of the eye. With a bend of -15 the centre of the
            // curve rises to 11 above it; with 11 it sinks to 15 below.
            Shape lid = point => MathF.Abs(point.Y - middle.Y - bend * (1f - MathF.Pow((point.X - middle.X) / (size.X + 3f), 2f)) - 4f) - 4f;
            sheet.Fill(lid.Within(Shapes.Ellipse(middle, new(size.X + 3f, 40f))), lash, 2f);
            return;
        }
        // The size is a copy, so this leaves the style as it is.
        if (picture == 4)
            size.Y += 2f;
        // The upper edge of the open eye, measured from its middle; the lashes follow it too. A
        // half height of 30 without a lid gives -21.6, and one of 23 with a lid of 0.5 gives
        // -10.8. Startled eyes ignore the lid's share.
        float lidHeight = picture == 1 ? -2f : -size.Y * (picture == 4 ? 0.72f : 0.72f - style.Lid * 0.5f);
        Shape whole = Shapes.Ellipse(middle, size);
        Shape visible = picture == 1 || style.Lid > 0f ? whole.Within(Shapes.Below(_ => middle.Y + lidHeight)) : whole;
        sheet.Fill(visible, Palette.Paper, 2f);
        Vector2 pupil = middle + new Vector2(-side * 3f, 1f), iris = size * new Vector2(0.81f, 0.9f);
        // Dark at the top, then blending into the full iris colour: for a half height of 30, from
        // 12 above the middle to about 22 below.
        sheet.Fill(visible.Within(Shapes.Ellipse(pupil, iris)), point => Color.Lerp(lash, style.Iris, Scalar.Clamp01((point.Y - middle.Y + size.Y * 0.4f) / (size.Y * 1.13f))), 2f);
        sheet.Fill(visible.Within(Shapes.Ellipse(pupil + new Vector2(0f, 1f), size * new Vector2(0.38f, 0.43f))), lash, 2f);
        if (picture != 1)
        {
            float shine = size.Y / 30f;
            // The offsets don't depend on the side, so both eyes catch the light from the same
            // direction.
            sheet.Fill(Shapes.Circle(pupil + new Vector2(-6f, -11f) * shine, 6.5f * shine), Palette.Paper, 2f);
            sheet.Fill(Shapes.Circle(pupil + new Vector2(6f, 13f) * shine, 3f * shine), Palette.Paper.WithAlpha(0.8f), 2f);
        }
        // Eyes with a half height below 26 get thinner lashes: 17 gives about 3.3 to either side
        // instead of 5.
        Shape lashes = point => MathF.Abs(point.Y - middle.Y - lidHeight - 12f * MathF.Pow((point.X - middle.X) / (size.X + 5f), 2f)) - 5f * MathF.Min(size.Y / 26f, 1f);
        sheet.Fill(lashes.Within(Shapes.Ellipse(middle + new Vector2(side * 3f, 0f), new(size.X + 6f, 45f))), lash, 2f);
        if (style.HasLongLashes)
        {
            Vector2 corner = middle + new Vector2(side * (size.X - 1f), lidHeight + 9f);
            sheet.Fill(Shapes.Line(corner, corner + new Vector2(side * 13f, -9f), 5f).With(Shapes.Line(corner + new Vector2(0f, 6f), corner + new Vector2(side * 13f, 2f), 4f)), lash, 2f);
        }
    }

    /// <summary>A piece of the head's surface, a hair's breadth above it.</summary>
    /// <param name="min">Its lower left corner as seen from the front, from the middle of the head.</param>
    /// <param name="max">Its upper right corner.</param>
    private static Mesh Patch(Vector2 min, Vector2 max)
    {
        const int Columns = 12, Rows = 6;
        List<Vector3> vertices = [], normals = [];
        List<Vector2> texCoords = [];
        List<int> triangles = [];
        for (int row = 0; row <= Rows; row++)
        {
            for (int column = 0; column <= Columns; column++)
            {
                Vector2 uv = new((float)column / Columns, (float)row / Rows), flat = Vector2.Lerp(min, max, uv);
                Vector2 share = flat / new Vector2(Body.HeadRadii.X, Body.HeadRadii.Y);
                // Finds the front of the unit sphere above this point. The lower limit keeps the
                // root real for points beyond the head's outline; the eyes' outermost corner has
                // about 0.3 and doesn't reach it.
                Vector3 direction = new(share, MathF.Sqrt(MathF.Max(1f - share.LengthSquared(), 0.02f)));
                Vector3 normal = (direction / Body.HeadRadii).Normalized();
                // Without the small lift the patch would lie in the same surface as the head and
                // flicker through it.
                vertices.Add(Body.HeadCenter + direction * Body.HeadRadii + normal * 0.003f);
                normals.Add(normal);
                texCoords.Add(new(1f - uv.X, uv.Y)); // who looks at the face sees its right side on the left
                if (row == Rows || column == Columns)
                    continue;
                int corner = row * (Columns + 1) + column;
                // Two triangles for each cell, with 13 vertices to a row: the first cell gives 0,
                // 1, 14 and 0, 14, 13. The last row and column only close the cells before them.
                triangles.AddRange([corner, corner + 1, corner + Columns + 2, corner, corner + Columns + 2, corner + Columns + 1]);
            }
        }
        return new()
        {
            Vertices = [.. vertices],
            Normals = [.. normals],
            TexCoords = [.. texCoords],
            BoneWeights = [.. Enumerable.Repeat(new BoneWeight(new(1f, 0f, 0f, 0f), 0), vertices.Count)], // the head alone
            Triangles = [.. triangles],
        };
    }

    /// <param name="Size">Half of the open eye, in pixels of the sheet, as all lengths here.</param>
    private sealed record EyeStyle(Vector2 Size, Color Iris)
    {
        /// <summary>None: like the lashes.</summary>
        public Color? Brow { get; init; }

        /// <summary>Above the middle of the eye.</summary>
        public float BrowHeight { get; init; } = 48f;

        /// <summary>How far the ends hang down.</summary>
        public float BrowBend { get; init; } = 9f;

        /// <summary>
        /// Measured from the middle line of the brow to either side, so 3.4 paints a stroke 6.8
        /// thick.
        /// </summary>
        public float BrowWidth { get; init; } = 3.4f;

        /// <summary>How far the lid hangs over the open eye, from 0 to 1.</summary>
        public float Lid { get; init; }

        /// <summary>
        /// Missing from the closed and smiling pictures, as Eye returns before it gets to them.
        /// </summary>
        public bool HasLongLashes { get; init; }

        /// <summary>
        /// Painted before the branch for closed eyes, and so present in all pictures.
        /// </summary>
        public bool HasWrinkles { get; init; }
    }
}
