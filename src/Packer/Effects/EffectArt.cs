using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Maths;
using Packer.Painting;

namespace Packer.Effects;

/// <summary>The effects of the island: what blows in the wind, glows at night and flies when blades meet.</summary>
internal static class EffectArt
{
    public const string Folder = "arts/fx";
    private const int Size = 64;

    private static readonly Vector2 Middle = new(Size / 2f);
    private static readonly Vector3 Up = new(-90f, 0f, 0f); // turns the way out of an emitter upwards

    public static string MaterialPath(string name) => $"{Folder}/{name}.material.json";

    public static void AddTo(MadeFolder folder)
    {
        AddMaterial(folder, "glow", "Particles/Additive", new Picture(Size, Size).Fill(point => Color.White.WithAlpha(MathF.Pow(Fade(point), 2.2f))));
        AddMaterial(folder, "puff", "Particles/AlphaBlended", new Picture(Size, Size).Fill(point =>
            Color.White.WithAlpha(Scalar.Clamp01(Fade(point) * 1.6f + Noise.Layered(point / 14f, 3, seed: 8) * 0.7f) * Scalar.Clamp01(Fade(point) * 3f) * 0.8f)));
        AddMaterial(folder, "spark", "Particles/Additive", new Picture(Size, Size).Fill(point =>
        {
            Vector2 offset = Vector2.Abs(point - Middle) / Middle;
            return Color.White.WithAlpha(Scalar.Clamp01(1f - offset.X * 2.2f) * Scalar.Clamp01(1.1f - offset.Y));
        }));
        AddMaterial(folder, "petal", "Particles/AlphaBlended", new Picture(Size, Size).Fill(
            Shapes.Circle(new(32f, 46f), 30f).Within(Shapes.Circle(new(32f, 18f), 30f)).Without(Shapes.Circle(new(4f, 32f), 6f)),
            point => Color.Lerp(Color.White, new(0.92f, 0.8f, 0.84f), point.X / Size), softness: 2f));
        AddMaterial(folder, "ring", "Particles/Additive", new Picture(Size, Size).Fill(point =>
            Color.White.WithAlpha(MathF.Pow(Scalar.Clamp01(1f - MathF.Abs(Vector2.Distance(point, Middle) / 32f - 0.8f) * 5.5f), 1.5f))));
        AddMaterial(folder, "ribbon", "Particles/Additive", new Picture(Size, 16).Fill(point =>
            Color.White.WithAlpha(Scalar.Clamp01(1f - MathF.Abs(point.Y / 8f - 1f)) * 0.9f)));

        Add(folder, "petals", Petals());
        Add(folder, "fireflies", Fireflies());
        Add(folder, "dust", Dust());
        AddPassing(folder, "strike", seconds: 1f, [.. Strike()]);
        AddPassing(folder, "blessing", seconds: 3f, [.. Blessing()]);
        AddPassing(folder, "greeting", seconds: 2f, [.. Greeting()]);
        AddPassing(folder, "slash", seconds: 0.75f, Slash());
        Add(folder, "ember", [.. Ember()]);
        Add(folder, "fx_hud_hit", [.. Star()]);
        WarningArt.AddTo(folder);
    }

    /// <summary>Blossom that drifts over a wide place.</summary>
    private static JsonObject Petals()
        => new Emitter("petal", life: new(6f, 9f), size: new(0.07f, 0.13f), speed: new(0.2f, 0.7f), Palette.Blossom, Palette.Paper)
            .Every(14f).With("MaxParticles", 200).With("Gravity", 0.035f).With("Rotation", Part.Numbers(0f, 360f)).With("Spin", Part.Numbers(-140f, 140f))
            .From("Box", 0f, size: new(16f, 16f, 1f)).Fading(0.08f, 0.85f).Named("petals", new(0f, 5f, 0f), new(35f, 60f, 0f));

    private static JsonObject Fireflies()
        => new Emitter("glow", life: new(2.5f, 5f), size: new(0.1f, 0.2f), speed: new(0.05f, 0.3f), Palette.Gold, Palette.Meadow)
            .Every(7f).With("MaxParticles", 60).With("Gravity", -0.008f).From("Sphere", 3.5f).Fading(0.3f, 0.6f).Named("fireflies", new(0f, 1.2f, 0f));

    /// <summary>From the feet of somebody who runs; it needs to move to be seen.</summary>
    private static JsonObject Dust()
        => new Emitter("puff", life: new(0.4f, 0.8f), size: new(0.2f, 0.36f), speed: new(0.2f, 0.6f), Palette.Paper.WithAlpha(0.9f), Palette.Sand.WithAlpha(0.8f))
            .With("Rate", 0f).With("RateOverDistance", 2.2f).With("Gravity", -0.03f).With("Drag", 1.5f).With("Spin", Part.Numbers(-60f, 60f))
            .From("Cone", 0.12f, angle: 50f).Growing(0.5f, 1.5f).Fading(0.1f, 0.3f).Named("dust", new(0f, 0.06f, 0f), Up);

    /// <summary>Where a blow lands.</summary>
    private static IEnumerable<JsonObject> Strike()
    {
        yield return new Emitter("spark", new(0.18f, 0.4f), new(0.035f, 0.07f), new(4f, 9f), Palette.Gold, Palette.Paper, Palette.Lantern)
            .Once(18, 26).With("Gravity", 0.7f).With("Drag", 2.5f).From("Sphere", 0.05f).Stretched(1.5f, 0.07f).Fading(0f, 0.5f).Named("sparks");
        yield return new Emitter("glow", new(0.16f, 0.16f), new(1.5f, 1.5f), new(0f, 0f), Palette.Gold)
            .Once(1, 1).Growing(0.5f, 1.1f).Fading(0f, 0.2f).Named("flash");
        yield return new Emitter("ring", new(0.28f, 0.28f), new(1.7f, 1.7f), new(0f, 0f), Palette.Lantern)
            .Once(1, 1).Growing(0.15f, 1f).Fading(0f, 0.3f).Named("ring");
        yield return new Emitter("puff", new(0.4f, 0.7f), new(0.25f, 0.4f), new(0.5f, 1.3f), Palette.Paper.WithAlpha(0.5f))
            .Once(5, 7).With("Drag", 3f).From("Sphere", 0.1f).Growing(0.6f, 1.5f).Fading(0f, 0.2f).Named("puff");
    }

    /// <summary>Over the head of somebody who is hit.</summary>
    private static IEnumerable<JsonObject> Star()
    {
        yield return new Emitter("spark", new(0.3f, 0.45f), new(0.05f, 0.08f), new(1.2f, 2.2f), Palette.Gold, Palette.Paper)
            .Once(9, 12).With("Drag", 3f).From("Sphere", 0.04f).Stretched(2.5f, 0.04f).Fading(0f, 0.5f).Named("rays");
        yield return new Emitter("glow", new(0.3f, 0.3f), new(0.7f, 0.7f), new(0f, 0f), Palette.Gold)
            .Once(1, 1).Growing(0.4f, 1f).Fading(0f, 0.2f).Named("flash");
    }

    /// <summary>A ball of fire in flight; it needs to move to be seen whole. By day the light alone would be too pale.</summary>
    private static IEnumerable<JsonObject> Ember()
    {
        yield return new Emitter("puff", new(0.3f, 0.5f), new(0.34f, 0.5f), new(0.1f, 0.4f), Palette.Lantern, Palette.Rose, Palette.Gold)
            .With("Rate", 0f).With("RateOverDistance", 9f).With("Gravity", -0.05f).With("Spin", Part.Numbers(-200f, 200f))
            .From("Sphere", 0.06f).Growing(1f, 0.2f).Fading(0f, 0.3f).Named("tail");
        yield return new Emitter("puff", new(0.14f, 0.2f), new(0.5f, 0.62f), new(0f, 0f), Palette.Lantern, Palette.Rose)
            .Every(30f).With("IsLocal", true).With("Rotation", Part.Numbers(0f, 360f)).Named("fire");
        yield return new Emitter("glow", new(0.16f, 0.24f), new(0.8f, 1.1f), new(0f, 0f), Palette.Lantern.WithAlpha(0.6f))
            .Every(10f).With("IsLocal", true).Fading(0.2f, 0.5f).Named("light");
        yield return new Emitter("spark", new(0.25f, 0.6f), new(0.025f, 0.05f), new(0.3f, 1.2f), Palette.Gold, Palette.Lantern)
            .With("Rate", 0f).With("RateOverDistance", 7f).With("Gravity", 0.35f).With("Drag", 1f).From("Sphere", 0.08f).Stretched(1.2f, 0.06f).Fading(0f, 0.5f).Named("sparks");
    }

    /// <summary>Lights that rise around somebody and go along with him.</summary>
    private static IEnumerable<JsonObject> Blessing()
    {
        yield return new Emitter("glow", new(0.9f, 1.5f), new(0.06f, 0.14f), new(0.9f, 1.7f), Palette.Shallows, Palette.Gold, Palette.Meadow)
            .Every(42f).With("IsLocal", true).With("Loops", false).With("Duration", 1.6f).From("Cone", 0.65f, angle: 0f, thickness: 0.25f).Fading(0.15f, 0.5f).Named("motes", default, Up);
        yield return new Emitter("spark", new(0.5f, 0.9f), new(0.03f, 0.05f), new(1.8f, 3f), Palette.Shallows)
            .Every(16f).With("IsLocal", true).With("Loops", false).With("Duration", 1.4f).From("Cone", 0.55f, angle: 0f, thickness: 0.1f)
            .Stretched(6f, 0.12f).Fading(0.2f, 0.5f).Named("streaks", default, Up);
        yield return new Emitter("ring", new(0.9f, 0.9f), new(1.9f, 1.9f), new(0f, 0f), Palette.Shallows.WithAlpha(0.7f))
            .Once(1, 1).With("IsLocal", true).Growing(0.3f, 1f).Fading(0.1f, 0.4f).Named("ring", new(0f, 0.9f, 0f));
    }

    /// <summary>Over the head of somebody who is glad to see one.</summary>
    private static IEnumerable<JsonObject> Greeting()
    {
        yield return new Emitter("petal", new(1f, 1.7f), new(0.07f, 0.12f), new(0.7f, 1.4f), Palette.Blossom, Palette.Paper)
            .Once(9, 13).With("Gravity", 0.1f).With("Drag", 1.6f).With("Rotation", Part.Numbers(0f, 360f)).With("Spin", Part.Numbers(-220f, 220f))
            .From("Hemisphere", 0.12f).Fading(0.05f, 0.6f).Named("petals", default, Up);
        yield return new Emitter("glow", new(0.7f, 1.3f), new(0.07f, 0.14f), new(0.4f, 1f), Palette.Gold)
            .Once(7, 9).With("Gravity", -0.03f).With("Drag", 1.4f).From("Hemisphere", 0.15f).Fading(0.1f, 0.4f).Named("motes", default, Up);
    }

    /// <summary>The trail of a blade: hang it on the weapon.</summary>
    private static JsonObject Slash() => Part.Named("slash", Part.Component(
        "TrailRenderer",
        ("SharedMaterials", new JsonArray(MaterialPath("ribbon"))),
        ("Time", 0.14f), ("StartWidth", 0.42f), ("EndWidth", 0.12f), ("MinVertexDistance", 0.04f),
        ("StartColor", "#fff3d8d0"), ("EndColor", "#f08a4b00"))).At(new(0f, 0f, 0.5f));

    private static void Add(MadeFolder folder, string name, params ReadOnlySpan<JsonObject> parts)
        => folder.Add($"{Folder}/{name}.template.json", Part.Named(name).Holding([.. parts]));

    /// <summary>Adds an effect that ends by itself.</summary>
    /// <param name="seconds">How long it takes.</param>
    /// <param name="parts">The first one always shows, the last of several only in full detail.</param>
    private static void AddPassing(MadeFolder folder, string name, float seconds, params ReadOnlySpan<JsonObject> parts)
    {
        JsonArray[] groups = [[], [], []];
        for (int i = 0; i < parts.Length; i++)
        {
            parts[i]["id"] = $"part{i}";
            groups[i == 0 ? 0 : i == parts.Length - 1 ? 2 : 1].Add($"#part{i}");
        }
        folder.Add($"{Folder}/{name}.template.json", Part.Named(
            name,
            Part.Component("FxDuration", ("duration", seconds)),
            Part.Component(
                "FxLOD", ("_costLevel", Math.Min(parts.Length, 3)), ("low_gameobject", groups[0]), ("normal_gameobject", groups[1]),
                ("high_gameobject", groups[2]))).Holding([.. parts]));
    }

    public static void AddMaterial(MadeFolder folder, string name, string shader, Picture picture)
    {
        folder.Add($"{Folder}/{name}.png", picture);
        folder.Add(MaterialPath(name), new JsonObject { ["shader"] = shader, ["textures"] = new JsonObject { ["_MainTex"] = $"{Folder}/{name}.png" } });
    }

    /// <summary>1 in the middle of the picture, 0 at its edge.</summary>
    private static float Fade(Vector2 point) => Scalar.Clamp01(1f - Vector2.Distance(point, Middle) / (Size / 2f));
}
