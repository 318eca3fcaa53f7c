using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Client.Tests;

/// <summary>The client's folders stand in layers, whose order is in docs/architecture.md.</summary>
public sealed partial class LayerTests
{
    [Fact]
    public void EachLayerUsesOnlyThoseAboveIt()
    {
        string root = Path.GetFullPath(Path.Combine(Folder(), "..", "..")), client = Path.Combine(root, "src", "Client");
        string map = File.ReadAllText(Path.Combine(root, "docs", "architecture.md"));
        string[] lines = map[map.IndexOf("## The client's layers", StringComparison.Ordinal)..map.IndexOf("## How a run goes", StringComparison.Ordinal)].Split('\n');
        List<string> layers = [.. lines.Where(line => line.StartsWith("| `", StringComparison.Ordinal))
            .SelectMany(line => LayerName().Matches(line.Split('|')[1])).Select(match => match.Groups[1].Value)];
        IEnumerable<string> faults =
            from folder in Directory.GetDirectories(client)
            let layer = Path.GetFileName(folder)
            where layer is not ("bin" or "obj")
            from file in Directory.GetFiles(folder, "*.cs", SearchOption.AllDirectories)
            from Match use in Use().Matches(File.ReadAllText(file))
            where layers.IndexOf(use.Groups[1].Value) > layers.IndexOf(layer) || !layers.Contains(layer)
            select $"{Path.GetRelativePath(client, file)} uses {use.Groups[1].Value}";
        Assert.Empty(faults.Distinct());
    }

    private static string Folder([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    [GeneratedRegex("`(\\w+)`")]
    private static partial Regex LayerName();

    [GeneratedRegex(@"\bClient\.([A-Z]\w+)")]
    private static partial Regex Use();
}
