/*
 * Builds the skill stage as templates, meshes and a colour table. AddLayout writes three
 * arrangements of slots and cameras that differ in spacing and in where the main camera stands;
 * AddPlace writes the surroundings, with colliders kept apart from the scenery that can sink.
 * Pavement and Glade model the ground, and AddPlants strews plants and rocks over it. HeightAt is
 * the one source for the height of the meadow, so that mesh, plants and pavilion agree, and
 * Terrace is the radius at which paving, wall, colliders and meadow meet.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Maths;
using Engine.Rendering.Meshes;
using Packer.Models;
using Packer.Painting;

namespace Packer.Island;

/// <summary>The stage on which skills are tried out: places in three rows, performers to the left and their targets to the right.</summary>
internal static class SkillStage
{
    private const string Folder = "arts/skill", Avatars = "arts/avatar/prefab";
    /// <summary>
    /// Columns count from 1, so column 4 is the middle of 7 and lies at x = 0.
    /// </summary>
    private const int Rows = 3, Columns = 7, Middle = 4;
    private const float EyeHeight = 1.4f;

    /// <summary>Metres from the middle to where the terrace ends.</summary>
    private const float Terrace = 15f;

    public static void AddTo(MadeFolder folder)
    {
        AddLayout(folder, "test_position01", new(2f, 2.2f), new(0f, 4.2f, -12f));
        AddLayout(folder, "test_position02", new(4f, 4.5f), new(0f, 9f, -26f)); // one of the targets is a giant
        AddLayout(folder, "test_position_show", new(1.5f, 1.8f), new(0f, 2.8f, -8.5f));

        // The profile goes from the axis out to 0.07 and back to it, which with four sides gives a
        // small pointed body 0.2 high. Both templates below show this same mesh.
        folder.Add($"{Folder}/plate.mesh", new ModelBuilder().Lathe([(0f, 0f, Palette.Lantern), (0.07f, 0.1f, Palette.Gold), (0f, 0.2f, Palette.Paper)], sides: 4).ToMesh());
        folder.Add($"{Folder}/skilleditor_player_pate.template.json", Part.Model("skilleditor_player_pate", $"{Folder}/plate.mesh", Isle.Opaque));
        folder.Add($"{Folder}/npc_bear_preview01.template.json", Part.Model("npc_bear_preview01", $"{Folder}/plate.mesh", Isle.Opaque));
        folder.Add($"{Folder}/dusk.png", Dusk());
        folder.Add($"{Folder}/mark.template.json", Mark());
        folder.Add($"{Avatars}/fly_object.template.json", Part.Named("fly_object").Holding(
            [Part.Model("lantern", "models/isle/lantern.mesh", "arts/isle/lantern.material.json").At(new(0f, 1.6f, 0f))]));
        AddPlace(folder);
        folder.Add($"{Avatars}/npc_nazilzl.template.json", new JsonObject { ["base"] = "models/people/rival.template.json", ["name"] = "npc_nazilzl" });
    }

    /// <summary>What colours are below a darkened sky.</summary>
    private static Picture Dusk() => ColorTable.Of(static color =>
    {
        // Brightness, with weights that add up to 1. It scales both halves of the blend, so dark
        // colours lose more than bright ones: white becomes 0.725, 0.775, 0.95, while a grey of
        // 0.5 becomes about 0.24, 0.26, 0.35. Alpha is set back to 1 at the end because the
        // arithmetic need not keep it.
        float light = color.R * 0.3f + color.G * 0.6f + color.B * 0.1f;
        return Color.Lerp(new(light * 0.45f, light * 0.55f, light * 0.9f), color * light, 0.5f).WithAlpha(1f);
    });

    /// <param name="step">Metres from column to column, and from row to row.</param>
    /// <param name="camera">Where the whole stage is seen from.</param>
    private static void AddLayout(MadeFolder folder, string name, Vector2 step, Vector3 camera)
    {
        List<JsonObject> slots = [], eyes = [];
        for (int row = 0; row < Rows; row++)
        {
            for (int column = 1; column <= Columns; column++)
            {
                // Row 0 lies farthest from the camera, which stands at negative z. In
                // test_position01, row 0 and column 1 give -6, 0, 2.2.
                Vector3 position = new((column - Middle) * step.X, 0f, (1 - row) * step.Y);
                float turn = column < Middle ? 90f : -90f; // both sides look at each other
                // The number is ten times the row plus the column: slot1 to slot7, slot11 to
                // slot17, slot21 to slot27. Seven columns leave the numbers unique; from ten on,
                // rows would run into each other.
                slots.Add(Part.Named($"slot{row * 10 + column}").At(position, turn));
                // On both sides the eye stands 3 metres in front of the slot, towards the middle,
                // and looks back at it, hence the opposite turn. For the slot at -6, 0, 2.2 it is
                // at -3, 1.4, 2.2.
                eyes.Add(Part.Named($"C{row * 10 + column}").At(position + new Vector3(MathF.Sign(Middle - column) * 3f, EyeHeight, 0f), -turn));
            }
        }
        // Tilts the camera down until it looks at eye height above the middle of the stage. From
        // 4.2 up and 12 back that is atan(2.8 / 12), about 13 degrees. The z of the camera must be
        // negative, or the angle passes 90.
        JsonObject eye = Part.Named("RoleCamera", Part.Component("Camera", ("FieldOfView", 45f)))
            .At(camera).Turned(float.RadiansToDegrees(MathF.Atan2(camera.Y - EyeHeight, -camera.Z)));
        folder.Add($"{Folder}/{name}.template.json", Part.Named(name).Holding([Part.Named("slotRoot").Holding(slots), Part.Named("CamRoot").Holding(eyes), eye]));
    }

    /// <summary>Where somebody can stand.</summary>
    private static JsonObject Mark()
        => Part.Model("mark", "models/isle/plate.mesh", "arts/isle/ring.material.json").At(new(0f, 0.02f, 0f), size: 0.42f).WithoutShadow();

    /// <summary>A paved terrace in a glade, with the sun and the eye.</summary>
    private static void AddPlace(MadeFolder folder)
    {
        folder.Add($"{Folder}/terrace.mesh", Pavement());
        folder.Add($"{Folder}/glade.mesh", Glade());
        // The profile ends inside at a radius of 1.3 without a floor; the water hides that. At its
        // height of 0.36 the inner wall is about 1.33 from the axis, so the disc of 1.34 reaches
        // just into the stone and leaves no slit. Both have 20 sides, which keeps their corners in
        // line.
        folder.Add($"{Folder}/basin.mesh", new ModelBuilder().Lathe(
            [(1.75f, 0f, Palette.Stone), (1.6f, 0.42f, Palette.Stone), (1.35f, 0.46f, Palette.Paper), (1.3f, 0.2f, Palette.Stone)], sides: 20).ToMesh());
        folder.Add($"{Folder}/water.mesh", new ModelBuilder().Lathe([(1.34f, 0f, Palette.Paper), (0f, 0f, Palette.Paper)], sides: 20).ToMesh());
        // The pavilion's 31 in HeightAt is its distance from the middle, the length of 17, 26. The
        // ground there is at about 1.4, and the pavilion sinks 0.2 into it. Whoever moves it must
        // change the distance too, and the spot that AddPlants keeps free.
        List<JsonObject> scenery = // what is seen; acts can let it sink
        [
            Part.Model("Terrace", $"{Folder}/terrace.mesh", Isle.Opaque).On("Terrain").Fixed().WithoutShadow(),
            Part.Model("Glade", $"{Folder}/glade.mesh", Isle.Soil).On("Terrain").Fixed().WithoutShadow(),
            Part.Model("Pavilion", "models/isle/pavilion.mesh", Isle.Opaque).At(new(17f, HeightAt(31f) - 0.2f, 26f), turn: 20f).Fixed().Holding(Isle.PavilionFrame()),
            Part.Model("Basin", $"{Folder}/basin.mesh", Isle.Opaque).At(new(-3.6f, 0f, 8.6f)).Fixed().Holding([Water()]),
        ];
        // These stay when the scenery sinks. The ground box is 1 high and centred at -0.5, so its
        // top is at 0, level with the slabs.
        List<JsonObject> parts =
        [
            Part.Named("Ground", Part.Component("BoxCollider", ("Center", Part.Numbers(0f, -0.5f, 0f)), ("Size", Part.Numbers(60f, 1f, 60f)))).On("Terrain"),
            Part.Named("Sun", Part.Component("Light", ("Color", "#ffe6bd"), ("Intensity", 1.05f), ("ShadowStrength", 0.72f))).Turned(42f, 20f),
        ];
        const int sides = 16;
        // Sixteen unseen boxes close the terrace. A side of a 16-cornered ring around a radius of
        // 15 is 2 * 15 * tan(11.25°), about 5.97 long; at 6.2 wide the boxes overlap at the
        // corners and leave no gap.
        for (int side = 0; side < sides; side++)
        {
            float turn = 360f / sides * side;
            Vector3 direction = Vector3.Transform(Axis.Forward, Quaternion.CreateFromAxisAngle(Axis.Up, float.DegreesToRadians(turn)));
            // The same turn that gives the direction also turns the box, so that its thin side
            // points to the middle.
            parts.Add(Part.Named("Edge", Part.Component("BoxCollider", ("Center", Part.Numbers(0f, 1.5f, 0f)), ("Size", Part.Numbers(6.2f, 3f, 0.6f)))).At(direction * Terrace, turn));
            if (side % 2 == 1)
                scenery.Add(Isle.LanternPost("Post", direction * (Terrace - 0.7f), turn + 90f));
        }
        AddPlants(scenery, "blossom", forms: 3, count: 26, nearest: 18f, farthest: 34f);
        AddPlants(scenery, "pine", forms: 3, count: 46, nearest: 31f, farthest: 58f);
        AddPlants(scenery, "bush", forms: 2, count: 30, nearest: 16.6f, farthest: 30f);
        AddPlants(scenery, "rock", forms: 2, count: 14, nearest: 17f, farthest: 40f);
        AddPlants(scenery, "tuft", forms: 3, count: 120, nearest: 16.2f, farthest: 26f);
        parts.Add(Part.Named("Scenery").Holding(scenery));
        folder.Add($"{Folder}/clearing.template.json", Part.Named("clearing").Holding(parts));
        // The place builds on the clearing and adds the shared eye, so the clearing can also be
        // used without one.
        JsonObject place = Part.Named("place").Holding([new() { ["base"] = "arts/stages/shared/eye.template.json" }]);
        place["base"] = $"{Folder}/clearing.template.json";
        folder.Add($"{Folder}/place.template.json", place);
    }

    /// <summary>Shows whoever stands behind it.</summary>
    private static JsonObject Water() => Part.Model("Water", $"{Folder}/water.mesh", "arts/skill/water.material.json").At(new(0f, 0.36f, 0f)).WithoutShadow()
        .With(Part.Component("MirrorReflection", ("m_TextureSize", 512), ("m_ClipPlaneOffset", 0f), ("CameraClearFlage", 1)));

    private static void AddPlants(List<JsonObject> parts, string name, int forms, int count, float nearest, float farthest)
    {
        // The sum of the character codes gives each of the names used here its own scatter, the
        // same on each run, as string hash codes would not be.
        int seed = name.Sum(letter => letter);
        for (int i = 0; i < count; i++)
        {
            // The plants wind five times around the stage in equal steps, each moved on by up to
            // 0.8 of a step. With 26 blossoms a step is 5/26 of a turn, about 69 degrees. This
            // spreads them more evenly than free angles would.
            float distance = float.Lerp(nearest, farthest, Noise.At(i, 1, seed)), angle = (i + Noise.At(i, 2, seed) * 0.8f) / count * MathF.Tau * 5f;
            Vector3 position = new(MathF.Cos(angle) * distance, HeightAt(distance) - 0.05f, MathF.Sin(angle) * distance);
            // What falls here is left out and not replaced, so fewer than count may grow. Tufts
            // may stand close to the pavilion.
            if (name != "tuft" && Vector2.Distance(new(position.X, position.Z), new(17f, 26f)) < 6f) // the pavilion's
                continue;
            JsonObject plant = Part.Model(name, $"models/isle/{name}{i % forms}.mesh", name == "rock" ? Isle.Opaque : Isle.Leaves)
                .At(position, Noise.At(i, 3, seed) * 360f, 0.85f + Noise.At(i, 4, seed) * 0.4f).Fixed();
            if (name == "tuft")
                plant.WithoutShadow();
            parts.Add(plant);
        }
    }

    /// <summary>Slabs in rings, with a low wall around them.</summary>
    private static Mesh Pavement()
    {
        ModelBuilder model = new();
        Color mortar = Color.Lerp(Palette.Stone, Palette.Sand, 0.55f); // seen between the slabs
        // The disc lies 0.02 below the slabs, so the two don't flicker in one plane. It also
        // closes the thin slits between rings, whose straight pieces differ in number and so don't
        // meet exactly.
        model.Lathe([(Terrace, -0.02f, mortar), (0f, -0.02f, mortar)], sides: 64);
        const float width = 1.5f;
        for (int ring = 0; ring * width < Terrace; ring++)
        {
            // Six more slabs per ring keep their size: the inner edge is 2π * 1.5 * ring / (6 *
            // ring), about 1.57, whatever the ring. Ring 0 would have none and gets six, whose
            // quads shrink to triangles at the middle.
            int slabs = ring == 0 ? 6 : ring * 6;
            for (int slab = 0; slab < slabs; slab++)
            {
                Color stone = Color.Lerp(mortar, Palette.Paper, Noise.At(ring, slab, 5) * 0.45f + (ring % 3 == 0 ? 0.2f : 0f));
                // Odd rings are shifted by half a slab, so that joints don't run on from ring to
                // ring.
                float from = (slab + ring % 2 * 0.5f) / slabs, to = from + 1f / slabs, inner = ring * width, outer = MathF.Min(inner + width, Terrace);
                const int steps = 4; // so that far slabs are round
                for (int step = 0; step < steps; step++)
                {
                    (float a, float b) = (float.Lerp(from, to, (float)step / steps), float.Lerp(from, to, (step + 1f) / steps));
                    model.Quad(Around(a, inner), Around(b, inner), Around(b, outer), Around(a, outer), stone);
                }
            }
        }
        Color wall = Color.Lerp(Palette.Stone, Palette.Paper, 0.35f);
        // Outside and top of the wall. Its foot at -0.3 is below the meadow, which lies at -0.1
        // here; the quads that follow add the inner side, leaning in from 15 to 14.95.
        model.Lathe([(Terrace + 0.5f, -0.3f, Palette.Stone), (Terrace + 0.45f, 0.42f, wall), (Terrace - 0.05f, 0.42f, wall)], sides: 64);
        for (int side = 0; side < 64; side++)
            model.Quad(Around(side / 64f, Terrace, 0f), Around((side + 1) / 64f, Terrace, 0f), Around((side + 1) / 64f, Terrace - 0.05f, 0.42f), Around(side / 64f, Terrace - 0.05f, 0.42f), wall);
        return model.ToMesh();
    }

    /// <summary>Meadows that rise to hills all around.</summary>
    private static Mesh Glade()
    {
        ModelBuilder model = new();
        const int sides = 72;
        // Each ring is 12 percent wider than the last, so quads grow with distance. Sixteen rings
        // reach from 15 to about 92 metres. A ring's far edge has the same radius and height as
        // the next one's near edge, so no cracks open.
        for (float near = Terrace; near < 90f; near *= 1.12f)
        {
            float far = near * 1.12f;
            for (int side = 0; side < sides; side++)
            {
                Color grass = Color.Lerp(Palette.Meadow, Palette.Moss, Scalar.Clamp01((near - 18f) / 50f) * 0.8f + Noise.At(side, (int)near, 7) * 0.14f);
                Vector3 At(int at, float distance) => Around((float)at / sides, distance, HeightAt(distance));
                model.Quad(At(side, near), At(side + 1, near), At(side + 1, far), At(side, far), grass);
            }
        }
        return model.ToMesh();
    }

    private static float HeightAt(float distance)
    {
        // Flat at -0.1 up to 20 metres, then a smooth step up to 16.9 at 80 and level beyond. At
        // 50 metres rise is 0.5, which gives -0.1 + 0.5 * 17 = 8.4.
        float rise = Scalar.Clamp01((distance - 20f) / 60f);
        return -0.1f + rise * rise * (3f - 2f * rise) * 17f;
    }

    /// <summary>
    /// Takes whole turns, not radians: 0 points along x, 0.25 along z.
    /// </summary>
    private static Vector3 Around(float turn, float distance, float height = 0f)
        => new(MathF.Cos(turn * MathF.Tau) * distance, height, MathF.Sin(turn * MathF.Tau) * distance);
}
