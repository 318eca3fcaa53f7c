/*
 * Makes the props that the developers' stages refer to by path: a fence, grass, pictures, meshes,
 * marks, walkers, people that can be touched and a small model of the isle. AddTo writes these and
 * takes heights, paths and colours from Ground, so they follow the isle when it changes.
 * AddVariants is called apart from it, with the finished isle, and writes three reduced copies.
 * Points and Around serve several makers: the first lays flat positions on the ground as JSON, the
 * second turns an angle in whole turns into such a position.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Maths;
using Engine.Rendering.Meshes;
using Packer.Characters;
using Packer.Models;
using Packer.Painting;

namespace Packer.Island;

/// <summary>What the stages for developers need of the isle and its people. The stages themselves lie in <c>content/arts/stages</c>.</summary>
internal static class StageScenery
{
    private const string Folder = "arts/stages";

    /// <summary>Grass that gives way grows around it.</summary>
    private static readonly Vector2 Meadow = new(4f, 26f);

    /// <summary>What of a person can be touched.</summary>
    private static readonly (string Name, Bone Bone, Vector3 Center, float Radius)[] TouchParts =
    [
        ("ui_head", Bone.Head, new(0f, 0.17f, 0f), 0.19f), ("ui_chest", Bone.Chest, new(0f, 0.05f, 0f), 0.16f), ("ui_hand", Bone.HandRight, new(0f, -0.04f, 0f), 0.1f),
        ("ui_Hip", Bone.Hips, new(0f, 0f, 0f), 0.15f), ("ui_leg", Bone.CalfLeft, new(0f, -0.05f, 0f), 0.12f), ("ui_foot", Bone.FootLeft, new(0f, -0.02f, 0.06f), 0.1f),
    ];

    public static void AddTo(MadeFolder folder)
    {
        folder.Add($"{Folder}/fence.template.json", Fence());
        folder.Add($"{Folder}/meadow.template.json", Part.Named("Grass").Holding(Tufts()));
        folder.Add($"{Folder}/pane.mesh", Pane());
        folder.Add($"{Folder}/frame.mesh", Frame());
        folder.Add($"{Folder}/flower.png", Flower());
        folder.Add($"{Folder}/stream.png", Stream());
        folder.Add($"{Folder}/moon.png", Moon());
        // Gold in the middle, fully night from 30 pixels on. The edge is 32 away, so a dark border
        // remains on all sides.
        folder.Add($"{Folder}/light.png", new Picture(64, 64).Fill(static point
            => Color.Lerp(Palette.Gold, Palette.Night, Scalar.SmoothStep(Vector2.Distance(point, new(32f)) / 30f))));
        AddModelOfTheIsle(folder);
        folder.Add($"{Folder}/marks.template.json", Part.Named("Marks").Holding(Marks()));
        folder.Add($"{Folder}/walkers.template.json", Part.Named("Walkers").Holding([Robot(), Guard()]));
        foreach (string name in (string[])["wanderer", "weaver"])
            folder.Add($"arts/avatar/prefab/ui_{name}.template.json", Touchable(name));
    }

    /// <summary>Adds the isle as artists compare it: with and without LODs, and with things that are known not to move.</summary>
    public static void AddVariants(MadeFolder folder, JsonObject isle)
    {
        // Simplify changes the tree it is given, so each variant works on a clone and the caller's
        // isle stays whole.
        folder.Add($"{Folder}/isle_plain.template.json", Simplify((JsonObject)isle.DeepClone(), keepsLods: false, keepsStatic: false));
        folder.Add($"{Folder}/isle_lod.template.json", Simplify((JsonObject)isle.DeepClone(), keepsLods: true, keepsStatic: false));
        folder.Add($"{Folder}/isle_static.template.json", Simplify((JsonObject)isle.DeepClone(), keepsLods: false, keepsStatic: true));
    }

    /// <summary>
    /// Walks down the tree, changes it in place and returns the same node. A part may lack
    /// components or children, but each component needs a type, and each child a name when LODs are
    /// dropped.
    /// </summary>
    private static JsonObject Simplify(JsonObject part, bool keepsLods, bool keepsStatic)
    {
        if (!keepsStatic)
            part.Remove("static");
        part["components"]?.AsArray().RemoveAll(component => component!["type"]!.GetValue<string>() is var type
            && (type == "WalkableGround" || (type == "LodGroup" && !keepsLods))); // nobody looks for ways here
        if (part["children"] is not JsonArray children)
            return part;
        // The far models go together with the LodGroup. Without it nothing would choose between
        // near and far, and both would be seen at once. They are removed before the descent, so no
        // work is spent on them.
        if (!keepsLods)
            children.RemoveAll(static child => child!["name"]!.GetValue<string>() == "Far");
        foreach (JsonNode? child in children)
            Simplify((JsonObject)child!, keepsLods, keepsStatic);
        return part;
    }

    private static IEnumerable<JsonObject> Tufts() => Enumerable.Range(0, 420).Select(static i =>
    {
        // The root spreads the tufts evenly over the disc; without it they would crowd in the
        // middle. A random 0.25 becomes 2.75 metres, half of the 5.5, and a quarter of the area
        // lies within that.
        Vector2 position = Meadow + Around(Noise.At(i, 1, 77), MathF.Sqrt(Noise.At(i, 2, 77)) * 5.5f);
        // Tufts sink 0.05 into the ground, so that no gap shows under them on a slope.
        return Part.Model("tuft", $"models/isle/tuft{i % 3}.mesh", $"{Folder}/grass.material.json")
            .At(Ground.PointAt(position) - Axis.Up * 0.05f, Noise.At(i, 3, 77) * 360f, 1.3f + Noise.At(i, 4, 77) * 0.7f).On("Grass").WithoutShadow();
    });

    /// <summary>A white flower, to be tinted and thrown onto the ground.</summary>
    private static Picture Flower()
    {
        const float size = 128f, middle = size / 2f;
        // The function is below 0 inside the flower. Its rim swings between 0.3 and 0.47 of the
        // size, 38 to 60 pixels from the middle. The absolute cosine of 2.5 times the angle
        // repeats every 72 degrees, which makes five petals, and it is 0 at both ends of Atan2's
        // range, so no seam shows there.
        return new Picture((int)size, (int)size)
            .Fill(point => Vector2.Distance(point, new(middle)) - size * (0.3f + 0.17f * MathF.Abs(MathF.Cos(2.5f * Angle(point)))), Palette.Paper.WithAlpha(0.85f))
            .Fill(Shapes.Circle(new(middle), size * 0.1f), Palette.Gold);

        static float Angle(Vector2 point) => MathF.Atan2(point.X - middle, point.Y - middle);
    }

    /// <summary>Water in bands, whose edges fit together.</summary>
    private static Picture Stream()
    {
        const float size = 128f, turn = MathF.Tau / size;
        return new Picture((int)size, (int)size).Fill(static point =>
        {
            // Across 128 pixels the inner sine makes one whole wave and the outer one three, which
            // is why opposite edges match. The 3 must stay a whole number. Half of the picture is
            // sea, and the crests above 0.75 are the light bands.
            float band = MathF.Sin((point.Y * 3f + MathF.Sin(point.X * turn) * 14f) * turn);
            return band > 0.75f ? Palette.Paper : band > 0f ? Palette.Shallows : Palette.Sea;
        });
    }

    /// <summary>The nights of a month, four in a row.</summary>
    private static Picture Moon()
    {
        const float width = 128f, height = 96f, radius = 30f;
        Picture nights = new Picture((int)width * 4, (int)height * 2).Fill(static _ => Palette.Night);
        for (int night = 0; night < 8; night++)
        {
            Vector2 middle = new((night % 4 + 0.5f) * width, (night / 4 + 0.5f) * height);
            // Gives 0, 1, 2, 3, 4, -3, -2, -1 for the nights 0 to 7. Each step moves the shadow by
            // half a radius, 15 pixels: on night 0 it covers the moon, on night 4 it is 60 pixels
            // away and only touches it, so the moon is full. Negative numbers put it on the other
            // side, for the waning moon.
            int fromNewMoon = (night + 3) % 8 - 3; // below 0 before it
            Shape moon = Shapes.Circle(middle, radius), shadow = Shapes.Circle(middle - new Vector2(fromNewMoon * radius / 2f, 0f), radius);
            nights.Fill(moon, Palette.Dawn).Fill(moon.Within(shadow), Color.Lerp(Palette.Night, Palette.Sky, 0.12f));
        }
        return nights;
    }

    /// <summary>What pictures and painted light are shown on.</summary>
    private static Mesh Pane()
    {
        Mesh pane = PrimitiveMeshes.Get(PrimitiveKind.Quad);
        // Painted light reads the second set of coordinates; here it covers the quad just as the
        // picture does.
        pane.SetTexCoords(1, pane.TexCoords);
        return pane;
    }

    /// <summary>Two posts, between which pictures hang.</summary>
    private static Mesh Frame()
    {
        const float width = 0.84f, thickness = 0.05f, bottom = 0.66f, top = 1.94f;
        ModelBuilder frame = new();
        foreach (float side in (float[])[-1f, 1f])
            frame.Box(new(side * width - thickness, 0f, -0.03f), new(side * width + thickness, top + 0.06f, 0.06f), Palette.DarkWood);
        // The rails end inside the posts, and are thinner and a little lower than they are, so no
        // two faces share a plane. Between them remains an opening of 1.58 by 1.18.
        foreach (float height in (float[])[bottom, top])
            frame.Box(new(-width, height - thickness, -0.02f), new(width, height + thickness, 0.05f), Palette.Wood);
        return frame.ToMesh();
    }

    /// <summary>The isle on a table: a terrain for each half, which share the light along the edge between them.</summary>
    private static void AddModelOfTheIsle(MadeFolder folder)
    {
        // 49 columns over 48 metres and 97 rows over 96 put a point on each metre of the isle.
        const int columns = 49, rows = 97, pixels = 128;
        // At this scale 48 metres become 1.8, so each half is 1.8 by 3.6. Heights are multiplied
        // by 0.0375 * 1.6 = 0.06: a hill of 10 metres stands 0.6 high.
        const float reach = 48f, scale = 1.8f / reach, rise = 1.6f; // to the shallows; the model is higher than it should be
        List<JsonObject> halves = [];
        for (int half = 0; half < 2; half++)
        {
            float west = (half - 1) * reach;
            string name = half == 0 ? "west" : "east";
            // Points run from west to east, row by row from the south; i / columns is a whole
            // division and gives the row. The last column of the west and the first of the east
            // are both at x = 0 and get equal heights, so the halves meet. Depths below -2 are cut
            // off, which gives the model a flat bottom.
            JsonArray heights = new([.. Enumerable.Range(0, rows * columns).Select(i => (JsonNode)(MathF.Round(
                MathF.Max(Ground.HeightAt(new(west + i % columns * reach / (columns - 1), -reach + i / columns * 2f * reach / (rows - 1))), -2f) * scale * rise, 4)))]);
            // Rows of the picture start in the north, unlike the points: y = 0 is 48 and y = 256
            // is -48. A pixel covers 0.375 metres.
            folder.Add($"{Folder}/{name}.png", new Picture(pixels, 2 * pixels).Fill(point =>
                Ground.ColorAt(new(west + point.X * reach / pixels, reach - point.Y * reach / pixels))));
            folder.Add($"{Folder}/{name}.material.json", new JsonObject { ["shader"] = "Engine/Lit", ["textures"] = new JsonObject { ["_MainTex"] = $"{Folder}/{name}.png" } });
            // Each half refers to the other by id, so the ids set below must remain west and east.
            // The position is that of the south-west corner, which puts the middle of the isle at
            // 0.
            JsonObject terrain = Part.Named(
                name,
                Part.Component("TerrainCollider", ("Points", heights), ("Columns", columns), ("Size", Part.Numbers(reach * scale, 2f * reach * scale))),
                Part.Component("Terrain", ("SharedMaterials", new JsonArray($"{Folder}/{name}.material.json"))),
                Part.Component("TerrainMger", (half == 0 ? "terrainRight" : "terrainLeft", half == 0 ? "#east" : "#west")))
                .At(new(west * scale, 0f, -reach * scale));
            terrain["id"] = name;
            halves.Add(terrain);
        }
        folder.Add($"{Folder}/model_isle.template.json", Part.Named("isle").Holding(halves));
    }

    /// <summary>The marks of a level: houses, places, ways and a selection on the water.</summary>
    private static List<JsonObject> Marks()
    {
        List<JsonObject> marks = [];
        // Boxes are placed by their middle: half of the height of 5 is added, so that they stand
        // on the ground.
        foreach ((Vector2 position, _, _) in Isle.Houses)
            marks.Add(Mark("GizmosArea", Ground.PointAt(position) + Axis.Up * 2.5f, ("m_MyName", "House"), ("m_Size", Part.Numbers(8f, 5f, 8f))));
        foreach ((Vector2 position, float radius) in (ReadOnlySpan<(Vector2, float)>)[(Ground.Square, 7f), (Ground.Hilltop, 6f), (Ground.Landing, 5f)])
            marks.Add(Mark("GizmosArea", Ground.PointAt(position) + Axis.Up * 1.2f, ("m_Shape", "Circle"), ("m_Radius", radius), ("m_Color", "#f2bf62")));
        marks.Add(Mark("GizmosCube", Ground.PointAt(Vector2.Zero) + Axis.Up, ("m_MyName", "Garden"), ("m_Size", Part.Numbers(Garden.HalfSize * 2f, 2f, Garden.HalfSize * 2f))));
        // These marks stay at the origin, since their points are already places on the isle.
        foreach (Vector2[] path in Ground.Paths)
            marks.Add(Mark("GizmosPatrol", default, ("m_type", 2), ("m_posList", Points(path, above: 0.7f))));
        // Forty points on a circle of 33 metres. The first is not repeated at the end.
        marks.Add(Mark("GizmosPatrol", default, ("m_type", 3), ("m_posList", Points([.. Enumerable.Range(0, 40).Select(static i => Around(i / 40f, 33f))], above: 0.7f))));
        marks.Add(Mark("SelectorGizmos", default, ("vecs", new JsonArray(
            [Part.Numbers(47f, -17f), Part.Numbers(57f, -12f), Part.Numbers(59f, 5f), Part.Numbers(52f, 13f), Part.Numbers(47f, 2f)]))));
        return marks;

        static JsonObject Mark(string type, Vector3 position, params ReadOnlySpan<(string Member, JsonNode? Value)> members)
            => Part.Named(type, Part.Component(type, members), Part.Component("AreaEdit")).At(position);
    }

    /// <summary>A lantern that tries all ways of the isle.</summary>
    private static JsonObject Robot()
    {
        // First all points of the paths in their order, then twelve around the isle at 27 metres.
        Vector2[] goals = [.. Ground.Paths.SelectMany(static path => path), .. Enumerable.Range(0, 12).Select(static i => Around(i / 12f, 27f))];
        return Part.Named("robot", Part.Component("RobotMove", ("PathMap", Points(goals)))).At(Ground.PointAt(Ground.Landing)).Holding(
            [Part.Model("lantern", "models/isle/lantern.mesh", "arts/isle/lantern.material.json").At(Axis.Up * 2.4f, size: 4f)]);
    }

    /// <summary>Somebody who walks up and down a path.</summary>
    private static JsonObject Guard()
    {
        // Ground needs at least two paths, for the second is the one walked.
        JsonObject guard = Part.Named("guard", Part.Component(
            "NpcPatrol", ("m_patrolType", 2), ("m_patrolPos", Points(Ground.Paths[1])), ("m_idleTime", 2f), ("m_idleAnimation", "@idle"), ("m_moveAnimation", "@walk01")));
        guard["base"] = "models/people/wanderer.template.json";
        return guard;
    }

    /// <summary>Somebody whose body can be touched in parts.</summary>
    private static JsonObject Touchable(string name)
    {
        JsonObject parts = [];
        foreach ((string part, Bone bone, Vector3 center, float radius) in TouchParts)
        {
            JsonObject shape = Part.Component("SphereCollider", ("Center", Part.Numbers(center)), ("Radius", radius), ("IsTrigger", true));
            // The key is the bone's path in the skeleton of the base, so the sphere hangs from
            // that bone and moves with it. As a trigger it pushes nothing away.
            parts[Skeleton.PathOf(bone)] = new JsonObject { ["children"] = new JsonArray(Part.Named(part, shape).On("UI_Forever")) };
        }
        return new() { ["base"] = $"models/people/{name}.template.json", ["name"] = $"ui_{name}", ["parts"] = parts };
    }

    /// <summary>Keeps walkers out of the deep water, behind which there is no ground. It goes round the isle and its jetty, unseen.</summary>
    private static JsonObject Fence()
    {
        const float wading = -0.6f, jettyHalf = 1.05f, jettyEnd = -48.9f;
        const int posts = 72;
        // The direction of the jetty, in turns. The line of posts leaves 0.004 of a turn, about
        // 1.4 degrees, open on either side of it.
        float jetty = MathF.Atan2(Ground.Landing.Y - 5f, Ground.Landing.X) / MathF.Tau, gap = 0.004f; // in turns
        // 73 posts along the shore, then the two corners at the jetty's end. The jetty points to
        // negative y and turns grow from x towards y, so the posts begin on its side with larger x
        // and end on the other. The corner with smaller x must therefore come first, or the boards
        // would cross the jetty.
        Vector2[] line =
        [
            .. Enumerable.Range(0, posts + 1).Select(i => Shore(jetty + gap + i * (1f - 2f * gap) / posts)),
            new(Ground.Landing.X - jettyHalf, jettyEnd), new(Ground.Landing.X + jettyHalf, jettyEnd),
        ];
        // The remainder joins the last corner to the first post and closes the ring.
        return Part.Named("Fence").Holding(line.Select((post, i) => Board(post, line[(i + 1) % line.Length])));

        static Vector2 Shore(float turn)
        {
            // Goes outwards in steps of 0.25 from 30 metres until the ground is no higher than
            // -0.6. It doesn't look further in, and it ends only because the ground falls that low
            // in each direction.
            float radius = 30f;
            while (Ground.HeightAt(Around(turn, radius)) > wading)
                radius += 0.25f;
            return Around(turn, radius);
        }

        static JsonObject Board(Vector2 from, Vector2 to)
        {
            Vector2 offset = to - from, middle = (from + to) / 2f;
            // A box's length lies along its z, and turn 0 points there, hence Atan2 with x first:
            // an offset of 3, 0 gives 90 degrees. The extra 0.2, as much as the thickness, makes
            // neighbours overlap at the corners. Centred at 0, the board reaches from -4 to 4.
            return Part.Named("board", Part.Component("BoxCollider", ("Size", Part.Numbers(0.2f, 8f, offset.Length() + 0.2f))))
                .At(new(middle.X, 0f, middle.Y), turn: MathF.Atan2(offset.X, offset.Y) * Scalar.RadiansToDegrees).On("Invisible");
        }
    }

    /// <summary>
    /// Where the ground is under water the point is lifted to 0, the water's surface, before above
    /// is added: ground at -1.5 with 0.7 above gives 0.7.
    /// </summary>
    private static JsonArray Points(Vector2[] positions, float above = 0f) => new([.. positions.Select(position =>
    {
        Vector3 point = Ground.PointAt(position);
        return Part.Numbers(point.X, MathF.Max(point.Y, 0f) + above, point.Z);
    })]);

    /// <summary>
    /// Y of the result is z in the world; a turn of 0.25 with radius 33 gives 0, 33.
    /// </summary>
    private static Vector2 Around(float turn, float radius)
    {
        (float sine, float cosine) = MathF.SinCos(turn * MathF.Tau);
        return new Vector2(cosine, sine) * radius;
    }
}
