using System.Globalization;
using System.Numerics;
using System.Text;
using Packer.Models;

namespace Packer.Island;

/// <summary>Tells the scripts of the land: how high it is, what stands in the way, where the paths run.</summary>
internal static class LandTable
{
    /// <summary>Metres between two heights.</summary>
    private const int Step = 1;
    private const int Reach = 50;

    /// <param name="folder">Gets the table.</param>
    /// <param name="obstacles">Round things that nobody walks through.</param>
    public static void AddTo(MadeFolder folder, IEnumerable<(Vector2 Center, float Radius)> obstacles)
    {
        StringBuilder text = new();
        text.AppendLine("-- Made by the packer: the land of the island. x runs east, z north, in metres.");
        text.AppendLine("return {");
        text.AppendLine(Text($"    reach = {Reach}, step = {Step},"));
        text.AppendLine("    -- Heights in centimetres, row by row from the south-west.");
        text.Append("    heights = [[");
        for (int z = -Reach; z <= Reach; z += Step)
        {
            for (int x = -Reach; x <= Reach; x += Step)
                text.Append(Text($"{MathF.Round(Ground.HeightAt(new(x, z)) * 100f)} "));
            text.AppendLine();
        }
        text.AppendLine("]],");
        text.AppendLine("    -- Floors above the land: { x, z, half width, half depth, height }; round ones have no depth.");
        text.AppendLine("    floors = {");
        text.AppendLine(Text($"        {{ {Ground.Hilltop.X}, {Ground.Hilltop.Y}, 3.4, 0, {Ground.HeightAt(Ground.Hilltop) + 0.3f:0.00} }},"));
        text.AppendLine(Text($"        {{ {Ground.Landing.X}, {Ground.Landing.Y - 4.4f:0.00}, 1, 6.4, 0.9 }},"));
        text.AppendLine("    },");
        text.AppendLine("    obstacles = {");
        foreach ((Vector2 center, float radius) in obstacles)
            text.AppendLine(Text($"        {{ {center.X:0.00}, {center.Y:0.00}, {radius:0.00} }},"));
        text.AppendLine("    },");
        text.AppendLine("    paths = {");
        foreach (Vector2[] path in Ground.Paths)
            text.AppendLine($"        {{ {string.Join(", ", path.Select(point => Text($"{{ {point.X}, {point.Y} }}")))} }},");
        text.AppendLine("    },");
        text.AppendLine("}");
        folder.Add("lua/isle/land.lua", Encoding.UTF8.GetBytes(text.ToString()));
    }

    private static string Text(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}
