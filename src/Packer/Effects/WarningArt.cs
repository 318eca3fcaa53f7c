using System.Numerics;
using System.Text.Json.Nodes;
using Client.Core;
using Engine.Maths;
using Packer.Painting;

namespace Packer.Effects;

/// <summary>Marks on the ground that warn of a blow: a strip with a head, a circle, and parts of one.</summary>
/// <remarks>Their names are those that the client's warnings ask for.</remarks>
internal static class WarningArt
{
    private const int Size = 256;

    /// <summary>The pictures have margins: what is shown is a sixth smaller than what the projector covers.</summary>
    private const float Radius = Size / 2f / 1.2f;

    private const float Line = 5f;

    private static readonly Vector2 Middle = new(Size / 2f);

    public static void AddTo(MadeFolder folder)
    {
        foreach (int angle in (int[])[45, 90, 135, 180, 360])
            AddCircle(folder, $"project_waring_radar_red_{angle}", angle);
        AddStrip(folder);
    }

    /// <summary>The rim shows where the blow will reach; a light grows towards it until it falls.</summary>
    private static void AddCircle(MadeFolder folder, string name, int angle)
    {
        Shape shape = Shapes.Circle(Middle, Radius);
        if (angle < 360)
            shape = shape.Within(Sector(angle));
        JsonObject rim = AddProjector(folder, "rim", name, new Picture(Size, Size)
            .Fill(shape, point => Palette.Rose.WithAlpha(0.22f + 0.2f * Share(point)), softness: 2f)
            .Fill(shape.Outline(Line), Palette.Lantern.WithAlpha(0.95f), softness: 2f));
        JsonObject light = AddProjector(folder, "light", name, new Picture(Size, Size)
            .Fill(shape, point => Palette.Lantern.WithAlpha(0.1f + 0.55f * MathF.Pow(Share(point), 3f)), softness: 3f));
        light.With(Part.Component("FXTweenScale", ("from", 0.05f)));
        folder.Add(
            $"{EffectArt.Folder}/{name}.template.json",
            Part.Named(name, Part.Component("FXTweenProjectorMan", ("mType", "Circle")), Part.Component("VXPlayTween")).Holding([rim, light]));
    }

    private static void AddStrip(MadeFolder folder)
    {
        const string name = "project_waring_rada_red_box";
        const float line = Line * 2f; // strips are narrower than circles
        float margin = Size / 2f - Radius;
        Shape body = Shapes.RoundedBox(new(margin, -Size), new(Size - margin, Size * 2f), 0f);
        JsonObject strip = AddProjector(folder, "body", name, new Picture(Size, Size)
            .Fill(body, point => Palette.Rose.WithAlpha(0.55f - 0.35f * point.Y / Size))
            .Fill(body.Outline(line), point => Palette.Lantern.WithAlpha(0.95f - 0.6f * point.Y / Size), softness: 2f));
        float start = Size * 0.58f; // where the body ends
        Shape point = Shapes.Polygon(new(margin, start), new(Size / 2f, margin), new(Size - margin, start));
        JsonObject head = AddProjector(folder, "ProjectorCompHead", name, new Picture(Size, Size)
            .Fill(point, Palette.Rose.WithAlpha(0.5f), softness: 2f)
            .Fill(point.Outline(line).Without(Shapes.Below(_ => start - line)), Palette.Lantern.WithAlpha(0.95f), softness: 2f));
        folder.Add($"{EffectArt.Folder}/{name}.template.json", Part.Named(name, Part.Component("FXTweenProjectorMan")).Holding([strip, head]));
    }

    /// <summary>Looks down onto the ground, with the top of its picture ahead.</summary>
    private static JsonObject AddProjector(MadeFolder folder, string part, string name, Picture picture)
    {
        EffectArt.AddMaterial(folder, $"{name}_{part}", "Engine/ProjectedMark", picture);
        return Part.Named(part, Part.Component(
            "Projector",
            ("Material", EffectArt.MaterialPath($"{name}_{part}")), ("IsOrthographic", true), ("FarPlane", 30f),
            ("IgnoredLayers", ~(1 << GameLayers.Terrain)))).Turned(90f);
    }

    /// <summary>An angle that opens upwards from the middle of the picture.</summary>
    private static Shape Sector(int degrees)
    {
        (float sine, float cosine) = MathF.SinCos(degrees / 2f * MathF.PI / 180f);
        return point => MathF.Abs(point.X - Middle.X) * cosine - (Middle.Y - point.Y) * sine;
    }

    /// <summary>0 in the middle, 1 at the rim.</summary>
    private static float Share(Vector2 point) => Scalar.Clamp01(Vector2.Distance(point, Middle) / Radius);
}
