using System.Text.RegularExpressions;

namespace Client.Tests;

/// <summary>Rules for the sources themselves. The client's folders stand in layers, whose order is in docs/architecture.md.</summary>
public sealed partial class LayerTests
{
    [Fact]
    public void EachLayerUsesOnlyThoseAboveIt()
    {
        string client = Repository.PathOf("src/Client"), map = File.ReadAllText(Repository.PathOf("docs/architecture.md"));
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
        int longest = int.Parse(LineLength().Match(File.ReadAllText(Repository.PathOf(".editorconfig"))).Groups[1].Value);
        IEnumerable<string> faults =
            from folder in new[] { "src", "bench", "examples" }
            from file in Directory.GetFiles(Repository.PathOf(folder), "*.cs", SearchOption.AllDirectories)
            where !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}")
            from line in File.ReadLines(file).Index()
            where line.Item.Length > longest
            select $"{Path.GetRelativePath(Repository.PathOf(""), file)}, line {line.Index + 1}";
        Assert.Empty(faults);
    }

    [GeneratedRegex(@"max_line_length = (\d+)")]
    private static partial Regex LineLength();

    [GeneratedRegex("`(\\w+)`")]
    private static partial Regex LayerName();

    [GeneratedRegex(@"\bClient\.([A-Z]\w+)")]
    private static partial Regex Use();
}
