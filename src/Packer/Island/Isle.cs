using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Maths;
using Engine.Rendering.Meshes;
using Packer.Models;
using Packer.Painting;

namespace Packer.Island;

/// <summary>Puts the island together: one template with everything that stands on it.</summary>
internal static class Isle
{
    public const string Opaque = "arts/isle/opaque.material.json", Soil = "arts/isle/ground.material.json", Leaves = "arts/isle/leaves.material.json";

    /// <summary>Houses: place, turn in degrees, colour of the door.</summary>
    public static readonly (Vector2 Position, float Turn, Color Door)[] Houses =
    [
        (new(13.5f, 5.5f), 35f, Palette.Sea), (new(-5f, -12.5f), 160f, Palette.Rose), (new(15f, -9f), 75f, Palette.Jade),
        (new(24f, 19f), 60f, Palette.Rose), (new(-24f, -11f), -75f, Palette.Sea),
    ];

    public static void AddTo(MadeFolder folder)
    {
        List<JsonObject> parts = [];
        folder.Add("models/isle/ground.mesh", Ground.Build());
        folder.Add("arts/isle/shore.png", ShoreMap.Paint());
        folder.Add("models/isle/plate.mesh", Plate());
        parts.Add(Part.Named(
            "Ground",
            Part.Component("MeshCollider", ("SharedMesh", "models/isle/ground.mesh")),
            Part.Component("WalkableGround", ("file", "maps/isle.ground"))).On("Terrain").Fixed().Holding(BuildGround(folder)));
        parts.Add(OpenSea());
        parts.Add(Garden.Fence());
        parts.Add(Part.Named("Buildings").Holding(Build(folder)));
        parts.Add(Gulls.Make(folder));
        parts.Add(Part.Named("Plants").Holding(new Planting(folder).Plant()));
        JsonObject isle = Part.Named("Isle").Holding(parts);
        folder.Add("maps/isle.template.json", isle);
        StageScenery.AddVariants(folder, isle);
    }

    /// <summary>The ground as one sees it; one walks on the whole.</summary>
    private static IEnumerable<JsonObject> BuildGround(MadeFolder folder)
    {
        foreach ((int i, Mesh piece) in Ground.BuildPieces().Index())
        {
            string mesh = $"models/isle/ground{i}.mesh";
            folder.Add(mesh, piece);
            yield return Part.Model("Piece", mesh, Soil).On("Terrain").Fixed();
        }
    }

    /// <summary>A square on the ground that carries a picture.</summary>
    private static Mesh Plate() => new()
    {
        Vertices = [new(-1f, 0f, -1f), new(-1f, 0f, 1f), new(1f, 0f, 1f), new(1f, 0f, -1f)],
        Normals = [Axis.Up, Axis.Up, Axis.Up, Axis.Up],
        TexCoords = [new(0f, 0f), new(0f, 1f), new(1f, 1f), new(1f, 0f)],
        Triangles = [0, 1, 2, 0, 2, 3],
    };

    /// <summary>Two low waves. The square below it isn't drawn: it tells the survey of the ground where the water begins.</summary>
    private static JsonObject OpenSea() => Part.Named(
        "Sea",
        Part.Component("MeshFilter"),
        Part.Component("MeshRenderer", ("ShadowCasting", "Off")),
        Part.Component(
            "Ocean",
            ("mat", "arts/isle/sea.material.json"), ("waveScales", Part.Numbers(0.07f, 0.07f, 0f, 0f)), ("waveLengths", Part.Numbers(9f, 21f, 10f, 10f)),
            ("waveSpeeds", Part.Numbers(1.1f, 1.6f, 0f, 0f)), ("waveAngles", Part.Numbers(20f, 75f, 0f, 0f)), ("waveExponents", Part.Numbers(1f, 1f, 1f, 1f)),
            ("meshResolutionX", 36), ("meshResolutionY", 36), ("mainCameraOnly", true))).On("Water").At(new(0f, -0.07f, 0f)).Holding(
        [Part.Named("Level", Part.Component("MeshFilter", ("SharedMesh", "models/isle/plate.mesh"))).On("Water").At(Vector3.Zero, size: Ground.Extent).Fixed()]);

    private static List<JsonObject> Build(MadeFolder folder)
    {
        List<JsonObject> parts = [];
        folder.Add("models/isle/pavilion.mesh", Buildings.Pavilion());
        folder.Add("models/isle/pavilion_pillar.mesh", Buildings.PavilionPillar());
        folder.Add("models/isle/pavilion_roofs.mesh", Buildings.PavilionRoofs());
        folder.Add("models/isle/post.mesh", Buildings.LanternPost());
        folder.Add("models/isle/lantern.mesh", Buildings.Lantern());
        folder.Add("models/isle/jetty.mesh", Buildings.Jetty());
        folder.Add("models/isle/boat.mesh", Buildings.Boat());
        // Four boxes across each other make the eight-sided floor of the pavilion.
        parts.Add(Part.Model("Pavilion", "models/isle/pavilion.mesh", Soil).At(Ground.PointAt(Ground.Hilltop)).Fixed().Holding(
            [
                .. Enumerable.Range(0, 4).Select(side => Floor(new(0f, 0.15f, 0f), new(6.46f, 0.3f, 2.68f), turn: side * 45f)),
                .. PavilionFrame(),
                Windchimes(),
                FeastLantern(),
            ]));
        parts.Add(Part.Model("Jetty", "models/isle/jetty.mesh", Opaque).At(new(Ground.Landing.X, 0f, Ground.Landing.Y + 2f)).Fixed().Holding(
            [Floor(new(0f, 0.8f, -5.75f), new(2.1f, 0.2f, 14.5f)), Lookout().At(new(0f, 0.9f, -11f))]));
        parts.Add(Part.Model("Boat", "models/isle/boat.mesh", Opaque).At(new(Ground.Landing.X + 2.4f, 0f, Ground.Landing.Y - 7f), turn: 12f));
        folder.Add("models/isle/windows.mesh", Buildings.Windows());
        for (int i = 0; i < Houses.Length; i++)
        {
            string mesh = $"models/isle/house{i}.mesh";
            folder.Add(mesh, Buildings.House(Houses[i].Door));
            parts.Add(Part.Model("House", mesh, "arts/isle/house.material.json").At(Ground.PointAt(Houses[i].Position), Houses[i].Turn).Fixed()
                .Holding([Part.Model("Windows", "models/isle/windows.mesh", "arts/isle/window.material.json").Fixed(), Smoke(), Walls()]));
        }
        foreach (Vector2 position in Ground.LanternPosts)
        {
            float turn = Noise.At((int)position.X, (int)position.Y) * 360f;
            parts.Add(LanternPost("LanternPost", Ground.PointAt(position), turn, Trunk(0.15f)));
        }
        return parts;
    }

    /// <summary>A post by the way, whose lantern can swing.</summary>
    /// <param name="turn">In degrees.</param>
    /// <param name="others">What else belongs to it.</param>
    public static JsonObject LanternPost(string name, Vector3 position, float turn, params ReadOnlySpan<JsonObject> others)
        => Part.Model(name, "models/isle/post.mesh", "arts/isle/post.material.json").At(position, turn).Fixed()
            .Holding([Part.Model("Lantern", "models/isle/lantern.mesh", "arts/isle/lantern.material.json").At(new(0.68f, 2.52f, 0f)), .. others]);

    /// <summary>What stands on the pavilion's floor: parts of their own, so that each can fade when it hides somebody.</summary>
    public static IEnumerable<JsonObject> PavilionFrame() =>
    [
        Part.Model("Roofs", "models/isle/pavilion_roofs.mesh", "arts/isle/house.material.json").Fixed(),
        .. Enumerable.Range(0, 8).Select(pillar => Part.Model("Pillar", "models/isle/pavilion_pillar.mesh", "arts/isle/house.material.json")
            .At(Vector3.Transform(new(2.7f, 0f, 0f), Quaternion.CreateFromAxisAngle(Axis.Up, (pillar + 0.5f) / 8f * MathF.Tau))).Fixed().Holding([Trunk(0.15f)])),
    ];

    /// <summary>Hangs dark in the middle of the pavilion until somebody lights it.</summary>
    private static JsonObject FeastLantern() => Part.Model("FeastLantern", "models/isle/lantern.mesh", "arts/isle/dark_lantern.material.json").At(new(0f, 3f, 0f), size: 1.5f);

    /// <summary>One hears them on the way up to the pavilion, the clearer the closer one comes.</summary>
    private static JsonObject Windchimes() => Part.Named("Windchimes", Part.Component(
        "AudioSource",
        ("Clip", "sound/isle/windchimes.wav"), ("Loop", true), ("SpatialBlend", 1f), ("MinDistance", 3f), ("MaxDistance", 34f))).At(new(2.4f, 3f, 0f));

    /// <summary>Whoever stands at the end of the jetty sees himself from the shore, with the sea before him.</summary>
    /// <remarks>One comes there from one side only: from another one, the way into its view would turn the picture round, and with it the stick.</remarks>
    private static JsonObject Lookout()
    {
        JsonObject view = Part.Named("View", Part.Component(
            "VirtualCamera",
            ("Lens", new JsonObject { ["FieldOfView"] = 50f, ["FarPlane"] = 900f }), ("Softness", 0.5f))).At(new(-4f, 2.6f, 8f));
        view["id"] = "view";
        view["active"] = false;
        return Part.Named(
            "Lookout",
            Part.Component("BoxCollider", ("IsTrigger", true), ("Center", Part.Numbers(0f, 1f, 0f)), ("Size", Part.Numbers(2.1f, 2f, 4f))),
            Part.Component(
                "SceneCameraController",
                ("m_cinemaParent", "#view"), ("m_cinemaList", new JsonArray("#view")),
                ("m_beginDefinition", new JsonObject { ["Time"] = 1.8f }), ("m_endDefinition", new JsonObject { ["Time"] = 1.4f }))).On("Ignore Raycast").Holding([view]);
    }

    /// <summary>Something to stand on that isn't land.</summary>
    private static JsonObject Floor(Vector3 center, Vector3 size, float turn = 0f)
        => Part.Named("Floor", Part.Component("BoxCollider", ("Size", Part.Numbers(size)))).At(center, turn).On("Terrain").Fixed();

    /// <summary>What the camera keeps out of: the room and the roof of a house.</summary>
    private static JsonObject Walls() => Part.Named(
        "Walls",
        Part.Component("BoxCollider", ("Center", Part.Numbers(0f, 1.2f, 0f)), ("Size", Part.Numbers(5.2f, 3f, 4.2f))),
        Part.Component("BoxCollider", ("Center", Part.Numbers(0f, 3.3f, 0f)), ("Size", Part.Numbers(6.8f, 2f, 6.1f)))).On("Building").Fixed();

    /// <summary>What people walk around, but what neither clicks nor the camera meet: a tree or a post is too thin for that.</summary>
    public static JsonObject Trunk(float radius) => Part.Named(
        "Trunk",
        Part.Component("CapsuleCollider", ("Center", Part.Numbers(0f, 0.5f, 0f)), ("Radius", radius), ("Height", 3f))).On("Ignore Raycast").Fixed();

    /// <summary>Somebody is at home: a little smoke over the chimney.</summary>
    private static JsonObject Smoke() => Part.Named(
        "Smoke",
        Part.Component(
            "ParticleSystem",
            ("Rate", 1.6f),
            ("Shape", new JsonObject { ["Kind"] = "Cone", ["Radius"] = 0.08f, ["Angle"] = 8f }),
            ("Lifetime", Part.Numbers(4f, 6f)),
            ("Speed", Part.Numbers(0.45f, 0.7f)),
            ("Size", Part.Numbers(0.5f, 0.8f)),
            ("SizeOverLife", new JsonArray(Part.Numbers(0f, 0.4f), Part.Numbers(1f, 2.4f))),
            ("ColorOverLife", new JsonArray(
                new JsonObject { ["Time"] = 0f, ["Color"] = "#f8efdd00" }, new JsonObject { ["Time"] = 0.15f, ["Color"] = "#f8efdd48" },
                new JsonObject { ["Time"] = 1f, ["Color"] = "#f8efdd00" }))),
        Part.Component("ParticleRenderer")).At(Buildings.Chimney).Turned(-90f);
}
