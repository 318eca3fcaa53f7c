using System.Numerics;
using System.Text;
using System.Text.Json.Nodes;
using Engine.Maths;
using Packer.Painting;

namespace Packer.Interface;

/// <summary>The emoji of the chat: a row of the atlas for each, with its movement from left to right.</summary>
internal static class EmojiArt
{
    private const int Cell = 64; // pixels
    private const int Frames = 8; // also the number of rows, since the atlas is square
    private const float Middle = Cell / 2f;

    /// <summary>Paints a moment of an emoji's movement, which is a loop from 0 to 1.</summary>
    private static readonly (string Name, Action<Picture, float> Paint)[] Emoji =
    [
        ("smile", Smile), ("laugh", Laugh), ("cry", Cry), ("wow", Wow), ("heart", Heart), ("lantern", Lantern), ("fish", Fish), ("blossom", Blossom),
    ];

    public static void AddTo(MadeFolder folder)
    {
        Picture atlas = new(Cell * Frames, Cell * Frames);
        StringBuilder table = new("name\tkey\t\tx\ty\tsize\n");
        JsonArray groups = [];
        for (int row = 0; row < Emoji.Length; row++)
        {
            JsonArray frames = [];
            for (int frame = 0; frame < Frames; frame++)
            {
                Picture cell = new(Cell, Cell);
                Emoji[row].Paint(cell, (float)frame / Frames);
                atlas.Lay(cell, frame * Cell, row * Cell, opacity: 1f);
                frames.Add(new JsonObject { ["uv"] = Corners(frame, row) });
            }
            groups.Add(new JsonObject { ["tag"] = Emoji[row].Name, ["size"] = 26, ["spritegroups"] = frames });
            table.Append($"{{{Emoji[row].Name}}}\t[a{row + 1}]\t\t0\t{1f - (row + 1f) / Frames}\t{1f / Frames}\n");
        }
        folder.Add("arts/ui/emoji.png", atlas);
        folder.Add("arts/ui/emoji.txt", Encoding.UTF8.GetBytes(table.ToString()));
        folder.Add("arts/ui/emoji.asset.json", new JsonObject
        {
            ["type"] = "EmojiSpriteAsset",
            ["AssetName"] = "emoji",
            ["ID"] = 1,
            ["texSource"] = "arts/ui/emoji.png",
            ["listSpriteGroup"] = groups,
        });
    }

    /// <summary>Clockwise from the upper left one; texture coordinates begin at the bottom.</summary>
    private static JsonArray Corners(int column, int row)
    {
        float left = (float)column / Frames, right = (column + 1f) / Frames, top = 1f - (float)row / Frames, bottom = 1f - (row + 1f) / Frames;
        return [Part.Numbers(left, top), Part.Numbers(right, top), Part.Numbers(right, bottom), Part.Numbers(left, bottom)];
    }

    private static float Wave(float time) => MathF.Sin(time * MathF.Tau);

    private static Vector2 Turn(Vector2 point, Vector2 pivot, float angle)
        => pivot + Vector2.Transform(point - pivot, Matrix3x2.CreateRotation(-angle));

    private static Vector2 Head(Picture picture, Vector2 offset)
    {
        Vector2 center = new Vector2(Middle) + offset;
        picture.Fill(Shapes.Circle(center, 27f), point => Color.Lerp(Palette.Gold, Palette.Lantern, Scalar.Clamp01((point.Y - center.Y) / 60f)), softness: 1.5f);
        picture.Fill(Shapes.Circle(center - new Vector2(8f, 12f), 6f), Color.White.WithAlpha(0.3f), softness: 10f);
        return center;
    }

    private static void Eyes(Picture picture, Vector2 center, float width, float height)
    {
        foreach (float side in (float[])[-10f, 10f])
            picture.Fill(Shapes.Ellipse(center + new Vector2(side, -5f), new(width, height)), Palette.Ink);
    }

    private static void Smile(Picture picture, float time)
    {
        Vector2 center = Head(picture, new(0f, Wave(time)));
        Eyes(picture, center, 3.6f, time is > 0.7f and < 0.8f ? 1f : 5f);
        Shape mouth = Shapes.Circle(center + new Vector2(0f, 1f), 16f).Without(Shapes.Circle(center + new Vector2(0f, -5f), 17.5f));
        picture.Fill(mouth, Palette.DarkWood);
    }

    private static void Laugh(Picture picture, float time)
    {
        Vector2 center = Head(picture, new(0f, Wave(time * 2f) * 3f));
        foreach (float side in (float[])[-10f, 10f])
        {
            Vector2 eye = center + new Vector2(side, -6f);
            picture.Fill(Shapes.Line(eye + new Vector2(-5f, 3f), eye - new Vector2(0f, 2f), 3f).With(Shapes.Line(eye + new Vector2(5f, 3f), eye - new Vector2(0f, 2f), 3f)), Palette.Ink);
        }
        Shape mouth = Shapes.Circle(center + new Vector2(0f, 3f), 14f).Within(point => center.Y + 3f - point.Y);
        picture.Fill(mouth, Palette.DarkWood).Fill(mouth.Within(Shapes.Circle(center + new Vector2(0f, 18f), 9f)), Palette.Rose);
    }

    private static void Cry(Picture picture, float time)
    {
        Vector2 center = Head(picture, default);
        Eyes(picture, center, 3.6f, 4f);
        picture.Fill(Shapes.Circle(center + new Vector2(0f, 17f), 10f).Without(Shapes.Circle(center + new Vector2(0f, 21f), 11.5f)), Palette.DarkWood);
        Vector2 tear = center + new Vector2(14f, 1f + time * 24f);
        picture.Fill(
            Shapes.Circle(tear, 4.5f).With(Shapes.Polygon(tear + new Vector2(-4f, -2f), tear + new Vector2(0f, -10f), tear + new Vector2(4f, -2f))),
            Palette.Sea.WithAlpha(1f - time * time));
    }

    private static void Wow(Picture picture, float time)
    {
        Vector2 center = Head(picture, default);
        float wide = 0.5f + Wave(time) * 0.5f;
        foreach (float side in (float[])[-10f, 10f])
            picture.Fill(Shapes.Circle(center + new Vector2(side, -6f), 5.5f + wide), Color.White).Fill(Shapes.Circle(center + new Vector2(side, -6f), 3f), Palette.Ink);
        picture.Fill(Shapes.Ellipse(center + new Vector2(0f, 12f), new(5f + wide * 2f, 6f + wide * 3f)), Palette.DarkWood);
    }

    private static void Heart(Picture picture, float time)
    {
        float size = 1f + 0.12f * MathF.Max(Wave(time), Wave(time * 2f) * 0.6f);
        Vector2 At(float x, float y) => new Vector2(Middle, 34f) + new Vector2(x, y) * size;
        Shape heart = Shapes.Circle(At(-10.5f, -7f), 13f * size).With(Shapes.Circle(At(10.5f, -7f), 13f * size))
            .With(Shapes.Polygon(At(-21.5f, 0.5f), At(0f, -12f), At(21.5f, 0.5f), At(0f, 23f)));
        picture.Fill(heart, point => Color.Lerp(Palette.Rose, Palette.Blossom, Scalar.Clamp01(1f - point.Y / 40f)), softness: 1.5f);
        picture.Fill(Shapes.Circle(At(-12f, -12f), 3f), Color.White.WithAlpha(0.5f), softness: 6f);
    }

    private static void Lantern(Picture picture, float time)
    {
        Vector2 hook = new(Middle, 2f);
        float angle = Wave(time) * 0.2f;
        Shape Swinging(Shape shape) => point => shape(Turn(point, hook, angle));
        picture.Fill(Shapes.Circle(new(Middle - angle * 30f, 32f), 14f), Palette.Gold.WithAlpha(0.35f), softness: 34f);
        picture.Fill(Swinging(Shapes.Line(hook, new(Middle, 14f), 2f).With(Shapes.Line(new(Middle, 50f), new(Middle, 61f), 4f))), Palette.Gold);
        picture.Fill(Swinging(Shapes.Ellipse(new(Middle, 32f), new(20f, 17f))), point => Color.Lerp(Palette.Gold, Palette.Rose, Scalar.Clamp01(MathF.Abs(Turn(point, hook, angle).X - Middle) / 17f)));
        picture.Fill(Swinging(Shapes.RoundedBox(new(Middle - 10f, 13f), new(Middle + 10f, 18f), 2f).With(Shapes.RoundedBox(new(Middle - 10f, 46f), new(Middle + 10f, 51f), 2f))), Palette.DarkWood);
    }

    private static void Fish(Picture picture, float time)
    {
        Vector2 center = new(28f, 33f + Wave(time) * 2f);
        float tail = Wave(time * 2f) * 6f;
        picture.Fill(Shapes.Polygon(center + new Vector2(14f, 0f), center + new Vector2(32f, -13f + tail), center + new Vector2(27f, tail / 2f), center + new Vector2(32f, 13f + tail)), Palette.Sea);
        picture.Fill(Shapes.Ellipse(center, new(22f, 14f)), point => Color.Lerp(Palette.Shallows, Palette.Sea, Scalar.Clamp01((center.Y - point.Y) / 14f + 0.4f)), softness: 1.5f);
        picture.Fill(Shapes.Circle(center + new Vector2(-12f, -3f), 4f), Color.White).Fill(Shapes.Circle(center + new Vector2(-13f, -3f), 2.2f), Palette.Ink);
        picture.Fill(Shapes.Circle(new(8f, 16f - time * 10f), 3.5f).Outline(1.5f), Palette.Sky.WithAlpha(1f - time));
    }

    private static void Blossom(Picture picture, float time)
    {
        Vector2 center = new(Middle);
        for (int petal = 0; petal < 5; petal++)
        {
            (float y, float x) = MathF.SinCos((petal + time) / 5f * MathF.Tau);
            picture.Fill(Shapes.Circle(center + new Vector2(x, y) * 16f, 12f),
                point => Color.Lerp(Palette.Rose, Palette.Blossom, Scalar.Clamp01(Vector2.Distance(point, center) / 16f)), softness: 1.5f);
        }
        picture.Fill(Shapes.Circle(center, 7f), Palette.Gold);
    }
}
