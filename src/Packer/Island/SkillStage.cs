using System.Numerics;
using System.Text.Json.Nodes;
using Engine.Maths;
using Packer.Models;
using Packer.Painting;

namespace Packer.Island;

/// <summary>The stage on which skills are tried out: places in three rows, performers to the left and their targets to the right.</summary>
internal static class SkillStage
{
    private const string Folder = "arts/skill", Avatars = "arts/avatar/prefab";
    private const int Rows = 3, Columns = 7, Middle = 4;
    private const float EyeHeight = 1.4f;

    public static void AddTo(MadeFolder folder)
    {
        AddLayout(folder, "test_position01", new(2f, 2.2f), new(0f, 4.2f, -12f));
        AddLayout(folder, "test_position02", new(4f, 4.5f), new(0f, 9f, -26f)); // one of the targets is a giant
        AddLayout(folder, "test_position_show", new(1.5f, 1.8f), new(0f, 2.8f, -8.5f));

        folder.Add($"{Folder}/plate.mesh", new ModelBuilder().Lathe([(0f, 0f, Palette.Lantern), (0.07f, 0.1f, Palette.Gold), (0f, 0.2f, Palette.Paper)], sides: 4).ToMesh());
        folder.Add($"{Folder}/skilleditor_player_pate.template.json", Part.Model("skilleditor_player_pate", $"{Folder}/plate.mesh", "arts/isle/solid.material.json"));
        folder.Add($"{Folder}/npc_bear_preview01.template.json", Part.Model("npc_bear_preview01", $"{Folder}/plate.mesh", "arts/isle/solid.material.json"));
        folder.Add($"{Folder}/dusk.png", Dusk());
        folder.Add($"{Avatars}/npc_nazilzl.template.json", new JsonObject { ["base"] = "models/people/rival.template.json", ["name"] = "npc_nazilzl" });
    }

    /// <summary>The table of colours for a darkened sky: a slice for each blue, in it red to the right and green upwards.</summary>
    private static Picture Dusk()
    {
        const int Size = 16;
        return new Picture(Size * Size, Size).Fill(point =>
        {
            (int blue, int red) = int.DivRem((int)point.X, Size);
            Color color = new(red / (Size - 1f), 1f - (int)point.Y / (Size - 1f), blue / (Size - 1f));
            float light = color.R * 0.3f + color.G * 0.6f + color.B * 0.1f;
            return Color.Lerp(new(light * 0.45f, light * 0.55f, light * 0.9f), color * light, 0.5f).WithAlpha(1f);
        });
    }

    /// <param name="folder">Gets the template.</param>
    /// <param name="name">Its name.</param>
    /// <param name="step">Metres from column to column, and from row to row.</param>
    /// <param name="camera">Where the whole stage is seen from.</param>
    private static void AddLayout(MadeFolder folder, string name, Vector2 step, Vector3 camera)
    {
        List<JsonObject> slots = [], eyes = [];
        for (int row = 0; row < Rows; row++)
        {
            for (int column = 1; column <= Columns; column++)
            {
                Vector3 place = new((column - Middle) * step.X, 0f, (1 - row) * step.Y);
                float turn = column < Middle ? 90f : -90f; // both sides look at each other
                slots.Add(Part.Named($"slot{row * 10 + column}").At(place, turn));
                eyes.Add(Part.Named($"C{row * 10 + column}").At(place + new Vector3(MathF.Sign(Middle - column) * 3f, EyeHeight, 0f), -turn));
            }
        }
        JsonObject eye = Part.Named("RoleCamera", Part.Component("Camera", ("FieldOfView", 45f))).At(camera);
        eye["rotation"] = Part.Numbers(float.RadiansToDegrees(MathF.Atan2(camera.Y - EyeHeight, -camera.Z)), 0f, 0f);
        folder.Add($"{Folder}/{name}.template.json", Part.Named(name).Holding([Part.Named("slotRoot").Holding(slots), Part.Named("CamRoot").Holding(eyes), eye]));
    }
}
