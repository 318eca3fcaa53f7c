using System.Globalization;
using System.Numerics;
using System.Text;
using Packer.Models;

namespace Packer.Island;

/// <summary>Tells the scripts of the land: what stands in the way, and where the paths run.</summary>
internal static class LandTable
{
    /// <param name="folder">Gets the table.</param>
    /// <param name="obstacles">Round things that nobody walks through.</param>
    public static void AddTo(MadeFolder folder, IEnumerable<(Vector2 Center, float Radius)> obstacles)
    {
        StringBuilder text = new();
        text.AppendLine("-- Made by the packer: the land of the island. x runs east, z north, in metres.");
        text.AppendLine("return {");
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
