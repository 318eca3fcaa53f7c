using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Client.Tests;

/// <summary>Rules for the sources themselves. The client's folders stand in layers, whose order is in docs/architecture.md.</summary>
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

    [Fact]
    public void LinesAreNoLongerThanTheEditorsSettingsSay()
    {
        string root = Path.GetFullPath(Path.Combine(Folder(), "..", ".."));
        int longest = int.Parse(LineLength().Match(File.ReadAllText(Path.Combine(root, ".editorconfig"))).Groups[1].Value);
        IEnumerable<string> faults =
            from folder in new[] { "src", "bench", "examples" }
            from file in Directory.GetFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories)
            where !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}")
            from line in File.ReadLines(file).Index()
            where line.Item.Length > longest
            select $"{Path.GetRelativePath(root, file)}, line {line.Index + 1}";
        Assert.Empty(faults);
    }

    private static string Folder([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    [GeneratedRegex(@"max_line_length = (\d+)")]
    private static partial Regex LineLength();

    [GeneratedRegex("`(\\w+)`")]
    private static partial Regex LayerName();

    [GeneratedRegex(@"\bClient\.([A-Z]\w+)")]
    private static partial Regex Use();
}
