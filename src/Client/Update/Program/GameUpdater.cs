using System.Globalization;
using System.Xml.Linq;
using Client.Core;
using Client.Settings;
using Engine;
using Engine.Assets;

namespace Client.Update.Program;

/// <summary>Keeps the program up to date, and knows what the publisher has announced.</summary>
public static partial class GameUpdater
{
    private const string LocalVersionFile = "config/local_version.xml";

    private static int _previewVersion; // 0: nobody tries the next version out
    private static bool _isEvaluation;
    private static bool _isEvaluationUpdate;
    private static string _previewResourceAddress = "";
    private static ProgramVersionInfo? _normalVersionInfo;

    /// <summary>Whether the publisher has this version evaluated, as version.xml says; some panels then show less.</summary>
    public static bool GetEvaluationMode() => _isEvaluation;

    /// <summary>As <see cref="GetEvaluationMode"/>, or because this build is made for it.</summary>
    public static bool IsEvaluation() => ClientHost.Instance.ForceEvaluation || _isEvaluation;

    /// <summary>Whether versions under evaluation are updated all the same.</summary>
    public static bool GetEvaluationUpdate() => _isEvaluationUpdate;

    /// <summary>The program version from which on installations belong to the preview; 0 for none.</summary>
    public static int GetPreviewVersion() => _previewVersion;

    /// <summary>Whether this installation gets the next version before the others.</summary>
    public static bool IsPreviewVersion() => _previewVersion != 0 && GetLocalProgramVersion() >= _previewVersion;

    /// <inheritdoc cref="IsPreviewVersion"/>
    public static bool GetPreviewSwitch() => IsPreviewVersion();

    public static bool CanTurnOffPreviewSwitch() => !IsPreviewVersion();

    /// <summary>Notes the player's wish for other programs; the game itself goes by its version.</summary>
    public static void SetPreviewSwitch(bool isOn)
    {
        try
        {
            SafeFile.Write(Path.Join(ClientHost.Instance.AssetsPath, "UserData", "previewswitch"), isOn ? "true"u8 : "false"u8);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"the preview switch can't be saved: {error.Message}");
        }
    }

    /// <summary>Where the resources of the preview are; empty unless this installation belongs to it.</summary>
    public static string GetPreviewResourceAddress() => _previewResourceAddress;

    /// <summary>What the last check has found for everybody, whether or not this installation belongs to the preview; none before it.</summary>
    public static ProgramVersionInfo? GetProgramVersionInfo() => _normalVersionInfo;

    /// <summary>The version of the installed program; 0 when its file doesn't say.</summary>
    public static int GetLocalProgramVersion() => ToInteger(StreamingAssetHelper.ReadAttribute(LocalVersionFile, "value"));

    public static InstalledProgram GetProgramCurrentVersionInfo()
    {
        XElement? root = StreamingAssetHelper.ReadXml(LocalVersionFile), description = root?.Element("description");
        string value = root?.Text("value") ?? "";
        return new(ToInteger(value), description?.Text("name") ?? "", description?.Text("content") ?? "", value);
    }

    /// <summary>Whether older resources than those that came with the program may take their place.</summary>
    public static bool CanResBaseDowngrade() => StreamingAssetHelper.ReadAttribute(LocalVersionFile, "res_base_can_downgrade") == "true";

    private static int ToInteger(string? text)
        => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;
}
