using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Maths;
using Packer.Painting;

namespace Packer.Interface;

/// <summary>The pictures that the interface is put together from. Plain white ones get their colour where they are used.</summary>
internal static class InterfaceArt
{
    public static void AddTo(MadeFolder folder)
    {
        AddFrames(folder);
        AddShapes(folder);
        AddSkills(folder);
        folder.Add("builtin/eui/logo.png", Logo(1024, 360));
        folder.Add("builtin/eui/icon.png", File.ReadAllBytes(folder.PathOf("arts/ui/lantern.png")));
    }

    /// <summary>The name of the game, as on the title.</summary>
    public static Picture Logo(int width, int height)
    {
        Picture text = new(width, height);
        Vector2 middle = new(width / 2f, height * 0.56f);
        text.Write("灯屿", middle, (int)(height * 0.5f), _ => Palette.Night, spacing: height * 0.08f);
        text.Write("LANTERN ISLE", middle + new Vector2(0f, height * 0.27f), (int)(height * 0.13f), _ => Palette.Night, spacing: height * 0.055f);
        return text;
    }

    private static void AddFrames(MadeFolder folder)
    {
        AddFrame(folder, "panel", 64, 24, picture =>
        {
            Shape shape = Shapes.RoundedBox(new(2f), new(62f), 20f);
            picture.Fill(shape, Palette.Ink.WithAlpha(0.82f)).Fill(shape.Outline(1.5f), Palette.Paper.WithAlpha(0.14f));
        });
        AddEarlyFrame(folder, "card", 96, 44, picture =>
        {
            Shape shape = Shapes.RoundedBox(new(16f, 12f), new(80f, 76f), 22f);
            picture.Fill(point => shape(point - new Vector2(0f, 5f)), Palette.Ink.WithAlpha(0.4f), softness: 20f);
            picture.Fill(shape, point => Color.Lerp(Palette.Paper, Color.White, Scalar.Clamp01(1f - point.Y / 60f) * 0.5f));
        });
        AddEarlyFrame(folder, "button", 64, 28, picture =>
        {
            Shape shape = Shapes.RoundedBox(new(2f), new(62f), 18f);
            picture.Fill(shape, Color.Lerp(Color.White, Color.Black, 0.22f));
            picture.Fill(Shapes.RoundedBox(new(2f), new(62f, 58.5f), 18f), point => Color.Lerp(Color.White, new(0.93f, 0.93f, 0.93f), point.Y / 64f));
        });
        AddEarlyFrame(folder, "field", 48, 20, picture =>
        {
            Shape shape = Shapes.RoundedBox(new(2f), new(46f), 13f);
            picture.Fill(shape, Color.White).Fill(shape.Outline(2f), Color.Lerp(Palette.Sand, Palette.Wood, 0.3f).WithAlpha(0.75f));
        });
        AddFrame(folder, "bubble", 48, 22, picture => picture.Fill(Shapes.RoundedBox(new(2f), new(46f), 18f), Color.White));

        AddFrame(folder, "guide", 72, 34, picture => // its corners go round those of a panel that it frames
        {
            Shape line = Shapes.RoundedBox(new(7f), new(65f), 27f).Outline(3f);
            picture.Fill(line, Palette.Gold.WithAlpha(0.7f), softness: 7f).Fill(line, Palette.Gold);
        });
    }

    private static void AddShapes(MadeFolder folder)
    {
        folder.Add("arts/ui/rub.readable.png", new Picture(28, 28).Fill(Shapes.Circle(new(14f), 11f), Color.White, softness: 5f)); // a fingertip on a scratch card
        AddFrame(folder, "disc", 128, 0, picture => picture.Fill(Shapes.Circle(new(64f), 61f), Color.White));
        AddFrame(folder, "microphone", 64, 0, picture =>
        {
            picture.Fill(Shapes.RoundedBox(new(23f, 6f), new(41f, 38f), 9f), Palette.Paper);
            picture.Fill(Shapes.Circle(new(32f, 29f), 19f).Outline(4f).Within(Shapes.Below(_ => 29f)), Palette.Paper);
            picture.Fill(Shapes.Line(new(32f, 47f), new(32f, 57f), 4f).With(Shapes.Line(new(22f, 58f), new(42f, 58f), 4f)), Palette.Paper);
        });
        AddFrame(folder, "star", 192, 0, picture =>
        {
            Shape star = Shapes.Polygon([.. Enumerable.Range(0, 24).Select(corner => StarCorner(new(96f), corner))]);
            picture.Fill(star, Palette.Rose.WithAlpha(0.9f)).Fill(star.Outline(4f), Palette.Gold);
        });
        AddFrame(folder, "pointer", 128, 0, picture => // somebody on the map, who looks up
        {
            Shape pointer = Shapes.Polygon(new(64f, 10f), new(108f, 112f), new(64f, 88f), new(20f, 112f));
            picture.Fill(point => pointer(point) - 9f, Palette.Paper).Fill(pointer, Palette.Lantern);
        });
        Add(folder, "dot", 64, picture => picture.Fill(Shapes.Circle(new(32f), 30f), Color.White));
        Add(folder, "ring", 128, picture => picture.Fill(_ => Color.White.WithAlpha(0f)).Fill(Shapes.Circle(new(64f), 60f).Outline(7f), Color.White, softness: 3f));
        Add(folder, "sky_lantern", 64, picture => IslePainting.Lantern(picture, new(32f), 30f));
        Add(folder, "soft", 64, picture => picture.Fill(Shapes.Circle(new(32f), 16f), Color.White, softness: 30f));
        Add(folder, "petal", 32, picture => picture.Fill(
            Shapes.Circle(new(9f, 16f), 15f).Within(Shapes.Circle(new(23f, 16f), 15f)), point => Color.Lerp(Color.White, Palette.Blossom, point.Y / 32f)));
        Add(folder, "shade", 8, 64, picture => picture.Fill(point => Palette.Ink.WithAlpha(MathF.Pow(point.Y / 64f, 1.6f))));
    }

    private static void AddSkills(MadeFolder folder)
    {
        AddSkill(folder, "strike", picture =>
        {
            AddSword(picture, new(32f, 96f), new(94f, 32f));
            AddSword(picture, new(96f, 96f), new(34f, 32f));
        });
        AddSkill(folder, "throw", picture =>
        {
            Shape swing = Shapes.Circle(new(44f, 60f), 42f).Outline(7f).Within(Shapes.Polygon(new(44f, 60f), new(128f, 30f), new(128f, 128f), new(60f, 128f)));
            picture.Fill(swing, Palette.Gold.WithAlpha(0.85f));
            AddSword(picture, new(34f, 92f), new(84f, 28f));
        });
        AddSkill(folder, "ember", picture =>
        {
            picture.Fill(Shapes.Circle(new(58f, 58f), 22f), Palette.Lantern.WithAlpha(0.55f), softness: 16f).Fill(Shapes.Line(new(30f, 100f), new(58f, 62f), 9f), Palette.Rose);
            picture.Fill(Shapes.Circle(new(70f, 48f), 21f), Palette.Lantern).Fill(Shapes.Circle(new(74f, 44f), 12f), Palette.Gold);
        });
        AddSkill(folder, "blessing", picture =>
        {
            picture.Fill(Shapes.Ellipse(new(64f, 90f), new(34f, 11f)).Outline(4f), Palette.Shallows);
            for (int ray = 0; ray < 5; ray++)
                picture.Fill(Shapes.Line(new(40f + ray * 12f, 82f), new(40f + ray * 12f, ray % 2 == 0 ? 52f : 34f), 5f), ray % 2 == 0 ? Palette.Gold : Palette.Shallows);
        });
        AddSkill(folder, "lantern", picture =>
        {
            picture.Fill(Shapes.Circle(new(64f), 34f), Palette.Gold.WithAlpha(0.35f), softness: 20f).Fill(Shapes.Line(new(64f, 26f), new(64f, 42f), 3f), Palette.Paper);
            picture.Fill(Shapes.Ellipse(new(64f), new(25f, 21f)), Palette.Lantern).Fill(Shapes.Ellipse(new(64f), new(12f, 20f)), Palette.Gold);
            picture.Fill(Shapes.Line(new(55f, 43f), new(73f, 43f), 5f), Palette.DarkWood).Fill(Shapes.Line(new(55f, 85f), new(73f, 85f), 5f), Palette.DarkWood);
        });
    }

    /// <summary>A corner of a star with twelve rays of unequal lengths.</summary>
    private static Vector2 StarCorner(Vector2 middle, int corner)
    {
        float radius = corner % 2 == 1 ? 52f : corner % 4 == 0 ? 90f : 74f;
        (float y, float x) = MathF.SinCos(corner * MathF.Tau / 24f);
        return middle + new Vector2(x, y * 0.72f) * radius;
    }

    /// <summary>A wooden one, to practise with.</summary>
    private static void AddSword(Picture picture, Vector2 grip, Vector2 point)
    {
        Vector2 along = Vector2.Normalize(point - grip), across = new(-along.Y, along.X), guard = grip + along * 22f;
        picture.Fill(Shapes.Line(guard, point, 8f), Palette.Sand).Fill(Shapes.Line(grip, guard, 8f), Palette.Lantern);
        picture.Fill(Shapes.Line(guard - across * 8f, guard + across * 8f, 5f), Palette.Paper);
    }

    /// <summary>Adds the round button of a skill.</summary>
    private static void AddSkill(MadeFolder folder, string name, Action<Picture> paint) => AddFrame(folder, name, 128, 0, picture =>
    {
        Shape round = Shapes.Circle(new(64f), 61f);
        picture.Fill(round, Palette.Ink.WithAlpha(0.82f)).Fill(round.Outline(2.5f), Palette.Paper.WithAlpha(0.3f));
        paint(picture);
    });

    /// <summary>Adds a frame that is also there before the packages are: for the panels of the update.</summary>
    private static void AddEarlyFrame(MadeFolder folder, string name, int size, int border, Action<Picture> paint)
    {
        AddFrame(folder, name, size, border, paint);
        AddFrame(folder, name, size, border, paint, "ui", "builtin/");
    }

    /// <summary>Adds a picture whose border doesn't stretch.</summary>
    private static void AddFrame(
        MadeFolder folder, string name, int size, int border, Action<Picture> paint, string folderPath = "arts/ui", string root = "")
    {
        Add(folder, name, size, size, paint, root + folderPath);
        folder.Add($"{root}{folderPath}/{name}.sprite.json", new JsonObject
        {
            ["texture"] = $"{folderPath}/{name}.png",
            ["border"] = Part.Numbers(border, border, border, border),
        });
    }

    private static void Add(MadeFolder folder, string name, int size, Action<Picture> paint) => Add(folder, name, size, size, paint);

    private static void Add(MadeFolder folder, string name, int width, int height, Action<Picture> paint, string folderPath = "arts/ui")
    {
        Picture picture = new(width, height);
        paint(picture);
        folder.Add($"{folderPath}/{name}.png", picture);
    }
}
