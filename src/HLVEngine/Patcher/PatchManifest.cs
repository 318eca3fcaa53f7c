using System.Globalization;
using System.Text;

namespace HLVEngine.Patcher;

/// <summary>What an update archive says of itself: the file "inc".</summary>
/// <param name="From">The version that it fits.</param>
/// <param name="To">The version that it makes.</param>
/// <param name="Project">Whose resources.</param>
/// <param name="Files">Paths as packages are read by: "lua/preload.lua".</param>
public sealed record PatchManifest(string From, string To, string Project, IReadOnlyCollection<string> Files)
{
    /// <exception cref="InvalidDataException">The text is no manifest, or its lines don't add up.</exception>
    public static PatchManifest Parse(string text)
    {
        string[] lines = text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        string[] header = lines.FirstOrDefault("").Split(' ');
        if (header is not ["#", string from, string to, .. string[] project, string count]
            || !int.TryParse(count, NumberStyles.None, null, out int files) || files != lines.Length - 1
            || !lines.Skip(1).All(line => line.StartsWith("+ ", StringComparison.Ordinal)))
            throw new InvalidDataException("the archive's manifest is damaged");
        return new(from, to, string.Join(' ', project), [.. lines.Skip(1).Select(line => line[2..])]);
    }

    public override string ToString()
    {
        StringBuilder text = new();
        text.AppendLine($"# {From} {To} {Project} {Files.Count}");
        foreach (string file in Files)
            text.Append("+ ").AppendLine(file);
        return text.ToString();
    }
}
