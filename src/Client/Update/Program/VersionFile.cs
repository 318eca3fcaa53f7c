using System.Xml;
using System.Xml.Linq;
using Client.Core;

namespace Client.Update.Program;

/// <summary>What version.xml says to this installation.</summary>
internal sealed class VersionFile
{
    private readonly XElement _selected;

    private VersionFile(XElement node, int localVersion)
    {
        PreviewVersion = StringUtil.StringToInt(node.Text("preview_version"));
        IsPreview = PreviewVersion != 0 && localVersion >= PreviewVersion;
        Normal = GameUpdater.ParseProgramVersionInfo(node);
        _selected = IsPreview ? node.Element("preview") ?? node : node;
        Newest = IsPreview ? GameUpdater.ParseProgramVersionInfo(_selected) : Normal;
        XElement maintenance = _selected.Element("maintenance") ?? throw new InvalidDataException($"<{_selected.Name}> has no <maintenance>");
        Maintenance = new(maintenance.Text("status") == "true", GameUpdater.Cut(maintenance.Text("reason") ?? "", GameUpdater.MostText));
        PreviewResourceAddress = !IsPreview ? "" : _selected.Element("resource_update")?.Text("address")
            ?? throw new InvalidDataException($"<{_selected.Name}> has no <resource_update> with an \"address\"");
    }

    /// <summary>The program version from which on installations belong to the preview; 0 for none.</summary>
    public int PreviewVersion { get; }

    /// <summary>Whether this installation belongs to it.</summary>
    public bool IsPreview { get; }

    /// <summary>The newest version for everybody.</summary>
    public ProgramVersionInfo Normal { get; }

    /// <summary>The newest version for this installation.</summary>
    public ProgramVersionInfo Newest { get; }

    public bool IsEvaluation => _selected.Text("evaluation") == "true";

    public bool IsEvaluationUpdate => _selected.Text("evaluation_update") == "true";

    public MaintenanceInfo Maintenance { get; }

    /// <summary>Where the preview's resources are; empty unless this installation belongs to it.</summary>
    public string PreviewResourceAddress { get; }

    /// <param name="text">The file.</param>
    /// <param name="region">The name of the region whose own part counts, if the file has one; empty for none.</param>
    /// <exception cref="XmlException">The text is no XML.</exception>
    /// <exception cref="InvalidDataException">Something is missing or malformed.</exception>
    public static VersionFile Parse(string text, string region)
    {
        XElement root = SafeXml.Parse(text);
        XElement node = region.Length > 0 ? root.Elements().FirstOrDefault(child => child.Name.LocalName == region) ?? root : root;
        return new(node, GameUpdater.GetLocalProgramVersion());
    }
}
