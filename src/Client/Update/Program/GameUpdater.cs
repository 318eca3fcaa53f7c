using System.Xml.Linq;
using Client.Core;
using Client.Settings;
using Engine.Assets;

namespace Client.Update.Program;

/// <summary>Keeps the program up to date, and knows what the publisher has announced.</summary>
public sealed partial class GameUpdater : WorldSystem
{
    private const string LocalVersionFile = "config/local_version.xml";

    private VersionFile? _announced; // what the last check has found
    private bool _isEvaluationUpdate;

    private static GameUpdater Running => World.Current.System<GameUpdater>();

    /// <summary>Whether the publisher has this version evaluated, as version.xml says; some panels then show less.</summary>
    public static bool GetEvaluationMode() => Running._announced is { IsEvaluation: true };

    /// <summary>As <see cref="GetEvaluationMode"/>, or because this build is made for it.</summary>
    public static bool IsEvaluation() => ClientHost.Instance.ForceEvaluation || GetEvaluationMode();

    /// <summary>Whether versions under evaluation are updated all the same.</summary>
    public static bool GetEvaluationUpdate() => Running._isEvaluationUpdate;

    /// <summary>The program version from which on installations belong to the preview; 0 for none.</summary>
    public static int GetPreviewVersion() => Running._announced?.PreviewVersion ?? 0;

    /// <summary>Whether this installation gets the next version before the others.</summary>
    public static bool IsPreviewVersion() => GetPreviewVersion() is not 0 and int first && GetLocalProgramVersion() >= first;

    /// <inheritdoc cref="IsPreviewVersion"/>
    public static bool GetPreviewSwitch() => IsPreviewVersion();

    public static bool CanTurnOffPreviewSwitch() => !IsPreviewVersion();

    /// <summary>Notes the player's wish for other programs; the game itself goes by its version.</summary>
    public static void SetPreviewSwitch(bool isOn) => Guard.TryOnDisk(
        "the preview switch can't be saved",
        () => SafeFile.Write(Path.Join(ClientHost.Instance.AssetsPath, "UserData", "previewswitch"), isOn ? "true"u8 : "false"u8));

    /// <summary>Where the resources of the preview are; empty unless this installation belongs to it.</summary>
    public static string GetPreviewResourceAddress() => Running._announced?.PreviewResourceAddress ?? "";

    /// <summary>What the last check has found for everybody, whether or not this installation belongs to the preview; none before it.</summary>
    public static ProgramVersionInfo? GetProgramVersionInfo() => Running._announced?.Normal;

    /// <summary>The version of the installed program; 0 when its file doesn't say.</summary>
    public static int GetLocalProgramVersion() => StringUtil.StringToInt(StreamingAssetHelper.ReadAttribute(LocalVersionFile, "value"));

    public static InstalledProgram GetProgramCurrentVersionInfo()
    {
        XElement? root = StreamingAssetHelper.ReadXml(LocalVersionFile), description = root?.Element("description");
        string value = root?.Text("value") ?? "";
        return new(StringUtil.StringToInt(value), description?.Text("name") ?? "", description?.Text("content") ?? "", value);
    }

    /// <summary>Whether older resources than those that came with the program may take their place.</summary>
    public static bool CanResBaseDowngrade() => StreamingAssetHelper.ReadAttribute(LocalVersionFile, "res_base_can_downgrade") == "true";
}
