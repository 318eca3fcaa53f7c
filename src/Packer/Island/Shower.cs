/*
 * Makes two meshes of falling streaks, two of splashes and a colour table, and ties them together
 * in one template. Drops and Splashes only decide where the four corners of a quad go; Quads
 * scatters the quads over a square, numbers the corners and calls back for each. The quads have no
 * width of their own: the texture coordinates tell the shaders which way to pull a corner.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Maths;
using Engine.Rendering.Meshes;
using Packer.Painting;

namespace Packer.Island;

/// <summary>A shower: drops that fall, drops that burst on the ground, and the colours of a rainy day.</summary>
internal static class Shower
{
    /// <summary>
    /// Metres. The meshes and their managers' areaSize are made from the same numbers, so a change
    /// here reaches both.
    /// </summary>
    private const float RainSize = 22f, RainHeight = 11f, SplashSize = 9f;

    public static void AddTo(MadeFolder folder)
    {
        folder.Add("models/isle/rain0.mesh", Drops(seed: 1));
        folder.Add("models/isle/rain1.mesh", Drops(seed: 2));
        folder.Add("models/isle/splash0.mesh", Splashes(seed: 3));
        folder.Add("models/isle/splash1.mesh", Splashes(seed: 4));
        folder.Add("arts/isle/rainy.png", ColorTable.Of(static color => color * new Color(0.74f, 0.82f, 0.88f))); // cooler and a little darker
        folder.Add("arts/isle/shower.template.json", Part.Named(
            "Shower",
            Part.Component("Weather", ("lutRain", "arts/isle/rainy.png"), ("duringTime", 4f), ("changeToRate", 1f))).Holding(
            [
                Part.Named("Rain", Part.Component(
                    "RainManager",
                    ("areaSize", RainSize), ("areaHeight", RainHeight), ("fallingSpeed", 16f),
                    ("preGennedMeshes", new JsonArray("models/isle/rain0.mesh", "models/isle/rain1.mesh"))))
                    .Holding(Enumerable.Range(0, 2).Select(_ => Box("RainBox", "arts/isle/rain.material.json"))),
                Part.Named("Splashes", Part.Component(
                    "RainSplashManager",
                    ("areaSize", SplashSize), ("preGennedMeshes", new JsonArray("models/isle/splash0.mesh", "models/isle/splash1.mesh"))))
                    .Holding(Enumerable.Range(0, 9).Select(_ => Box("RainsplashBox", "arts/isle/splash.material.json"))),
            ]));
    }

    /// <summary>
    /// Called once for each child, since a JSON node can have only one parent. The filter names no
    /// mesh; the managers list those.
    /// </summary>
    private static JsonObject Box(string component, string material) => Part.Named(
        "Box",
        Part.Component("MeshFilter"),
        Part.Component("MeshRenderer", ("SharedMaterials", new JsonArray(material)), ("ShadowCasting", "Off")),
        Part.Component(component));

    /// <summary>Streaks from the bottom of a box to its top; the second coordinate is how much of a streak is seen.</summary>
    private static Mesh Drops(int seed) => Quads(count: 420, seed, RainSize, (position, random, corner) =>
    {
        // One random number gives both length and height; times 97, with the whole part dropped,
        // it no longer rises with the length. For 0.5 the streak is 0.6 long and starts at 48.5 %
        // 1 * 11 = 5.5. Corners 1 and 2 are its top.
        float length = 0.35f + 0.5f * random;
        return (position + Axis.Up * (random * 97f % 1f * RainHeight + (corner is 1 or 2 ? length : 0f)), new(corner < 2 ? -1f : 1f, corner is 1 or 2 ? 0.15f : 1f));
    });

    /// <summary>
    /// All four corners share one point, and only their coordinates, from 0, 0 to 1, 1, tell them
    /// apart.
    /// </summary>
    private static Mesh Splashes(int seed) => Quads(count: 90, seed, SplashSize, (position, _, corner) => (position, new(corner < 2 ? 0f : 1f, corner is 1 or 2 ? 1f : 0f)));

    /// <summary>Quads all over a square, with a random number in their alpha. Their shaders give them their width.</summary>
    private static Mesh Quads(int count, int seed, float size, Func<Vector3, float, int, (Vector3 Position, Vector2 Corner)> placeCorner)
    {
        List<Vector3> vertices = [];
        List<Vector2> corners = [];
        List<Color32> colors = [];
        List<int> indices = [];
        for (int i = 0; i < count; i++)
        {
            Vector3 middle = new((Noise.At(i, 1, seed) - 0.5f) * size, 0f, (Noise.At(i, 2, seed) - 0.5f) * size);
            float random = Noise.At(i, 3, seed);
            // Two triangles share the diagonal from corner 0 to corner 2. This needs exactly four
            // vertices per quad, added in order: quad 2 owns 8 to 11.
            indices.AddRange([i * 4, i * 4 + 1, i * 4 + 2, i * 4, i * 4 + 2, i * 4 + 3]);
            for (int corner = 0; corner < 4; corner++)
            {
                (Vector3 position, Vector2 at) = placeCorner(middle, random, corner);
                vertices.Add(position);
                corners.Add(at);
                colors.Add(Color.White.WithAlpha(random));
            }
        }
        return new() { Vertices = [.. vertices], TexCoords = [.. corners], Colors = [.. colors], Triangles = [.. indices] };
    }
}
