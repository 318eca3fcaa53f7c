using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Animation;
using Engine.Maths;
using Packer.Models;

namespace Packer.Island;

/// <summary>Gulls that circle over the island, each on a round of its own.</summary>
internal static class Gulls
{
    private const float Round = 26f; // seconds
    private const int FramesPerSecond = 12;

    /// <summary>The middle of each round, its radius and height, and where on it the gull starts.</summary>
    private static readonly (Vector2 Center, float Radius, float Height, float Start)[] Flights =
        [(new(4f, -30f), 17f, 11f, 0f), (new(10f, -26f), 13f, 14f, 0.45f), (new(-12f, 8f), 24f, 19f, 0.7f)];

    public static JsonObject Make(MadeFolder folder)
    {
        Color back = Color.Lerp(Palette.Stone, Palette.Paper, 0.4f);
        ModelBuilder body = new();
        body.Blob(Vector3.Zero, new(0.11f, 0.1f, 0.3f), 0f, 1, back, Palette.Paper, rows: 2);
        body.Blob(new(0f, 0.05f, 0.3f), new(0.07f, 0.07f, 0.1f), 0f, 1, Palette.Paper, Palette.Paper, rows: 2);
        body.Triangle(new(-0.02f, 0.04f, 0.37f), new(0f, 0.05f, 0.47f), new(0.02f, 0.04f, 0.37f), Palette.Gold);
        folder.Add("models/isle/gull.mesh", body.ToMesh());
        foreach ((string name, float side) in new[] { ("left", -1f), ("right", 1f) })
        {
            ModelBuilder wing = new();
            Vector3 root = new(0f, 0f, 0.13f), rear = new(0f, 0f, -0.1f), bend = new(side * 0.42f, 0.03f, 0.15f), bendRear = new(side * 0.4f, 0.02f, -0.06f), tip = new(side * 0.92f, 0f, -0.08f);
            Both(wing, root, bend, rear, back);
            Both(wing, rear, bend, bendRear, back);
            Both(wing, bend, tip, bendRear, Palette.Night);
            folder.Add($"models/isle/gull_{name}.mesh", wing.ToMesh());
        }

        List<JsonObject> gulls = [];
        for (int i = 0; i < Flights.Length; i++)
        {
            string clip = $"models/isle/gull{i}.clip.json";
            folder.Add(clip, ClipFile.Write(Fly(Flights[i].Center, Flights[i].Radius, Flights[i].Height, Flights[i].Start)));
            gulls.Add(Part.Named("Flight", Part.Component("ClipPlayer", ("Clip", clip))).Holding(
            [
                Part.Model("gull", "models/isle/gull.mesh", Isle.Opaque).Holding(
                [
                    Part.Model("left", "models/isle/gull_left.mesh", Isle.Opaque),
                    Part.Model("right", "models/isle/gull_right.mesh", Isle.Opaque),
                ]),
            ]));
        }
        return Part.Named("Gulls").Holding(gulls);
    }

    private static AnimationClip Fly(Vector2 center, float radius, float height, float start)
    {
        float[] times = [.. Enumerable.Range(0, (int)(Round * FramesPerSecond) + 1).Select(frame => frame / (Round * FramesPerSecond))];
        Vector4[] Frames(Func<float, Vector4> at) => [.. times.Select(at)];

        float Angle(float time) => (time + start) * MathF.Tau;
        float Flap(float time) => MathF.Sin(time * 44f * MathF.Tau) * 32f * Scalar.Clamp01(MathF.Sin(time * 5f * MathF.Tau) * 2f) + 7f; // beats a while, then glides
        Vector4 Wing(float degrees) => Rotations.FromEuler(0f, 0f, degrees).AsVector4();
        return new()
        {
            Length = Round,
            WrapMode = WrapMode.Loop,
            Tracks =
            [
                new()
                {
                    Path = "gull", Member = "LocalPosition",
                    Frames = Frames(time => new(
                        center.X + MathF.Cos(Angle(time)) * radius, height + MathF.Sin(Angle(time) * 3f) * 0.9f,
                        center.Y + MathF.Sin(Angle(time)) * radius * 0.8f, 0f)),
                },
                new()
                {
                    Path = "gull", Member = "LocalRotation",
                    Frames = Frames(time => Rotations.FromEuler(0f, -Angle(time) * Scalar.RadiansToDegrees, 16f).AsVector4()),
                },
                new() { Path = "gull/left", Member = "LocalRotation", Frames = Frames(time => Wing(-Flap(time))) },
                new() { Path = "gull/right", Member = "LocalRotation", Frames = Frames(time => Wing(Flap(time))) },
            ],
        };
    }

    /// <summary>Feathers are seen from above and from below.</summary>
    private static void Both(ModelBuilder wing, Vector3 a, Vector3 b, Vector3 c, Color color)
        => wing.Triangle(a, b, c, color).Triangle(a, c, b, Color.Lerp(color, Palette.Paper, 0.5f));
}
