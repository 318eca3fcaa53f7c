using Client.Settings;
using Client.Update.Program;

namespace Client.Update.Panels;

/// <summary>Shows how far an update has come.</summary>
public static class UpdateProgressView
{
    private static readonly PatchVersion UnknownResBase = new(0, 0, 1);

    /// <summary>The version of the resources that were shipped with the program; 0.0.1 when the file doesn't say.</summary>
    public static PatchVersion GetResBaseVersion()
    {
        string file = Path.Combine(ClientHost.GetResBaseRelativePath(), "res_base_version.xml");
        string[] parts = (StreamingAssetHelper.ReadAttribute(file, "value") ?? "").Split('.');
        PatchVersion version = PatchVersion.Parse(string.Join('.', parts.Take(3)));
        return version < new PatchVersion(0, 0, 0) ? UnknownResBase : version;
    }
}
