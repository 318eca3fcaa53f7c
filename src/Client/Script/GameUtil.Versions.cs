using System.Xml.Linq;
using Client.Core;
using Client.Lua;
using Client.Sdk;
using Client.Settings;
using Client.Update.Panels;
using Client.Update.Program;
using Client.Update.Resources;
using HLVEngine.Patcher;

namespace Client.Script;

/// <summary>Versions, what the publisher has set for this platform, and the store.</summary>
public static partial class GameUtil
{
    /// <summary>The installed program's version, its name, and what is in it, all as texts.</summary>
    [ScriptFunction]
    public static (string Version, string Name, string Content) GetProgramCurrentVersionInfo()
    {
        InstalledProgram version = GameUpdater.GetProgramCurrentVersionInfo();
        return (version.valueText, version.name, version.content);
    }

    /// <summary>The resources that the game runs with, as a list of three numbers.</summary>
    [ScriptFunction]
    public static int[] GetLocalResourceVersion() => NumbersOf(GameDataInstaller.Instance.LoadLocalVersion());

    /// <summary>The resources that came with the program, as a list of three numbers.</summary>
    [ScriptFunction]
    public static int[] GetResBaseVersion() => NumbersOf(UpdateProgressView.GetResBaseVersion());

    /// <summary>The digest of the preview that is installed; none when there is none.</summary>
    [ScriptFunction]
    public static string? GetLocalPreviewPackMd5() => GameDataInstaller.Instance.LoadPreviewPackMd5();

    /// <summary>The digest of the server's newest preview; none when this installation tries none out.</summary>
    [ScriptFunction]
    public static string? GetServerPreviewPackMd5() => GameDataInstaller.Instance.GetServerPreviewPackMd5();

    [ScriptFunction]
    public static bool GetPreviewSwitch() => GameUpdater.GetPreviewSwitch();

    [ScriptFunction]
    public static bool CanTurnOffPreviewSwitch() => GameUpdater.CanTurnOffPreviewSwitch();

    [ScriptFunction(IsLenient = true)]
    public static void SetPreviewSwitch(bool isOn) => GameUpdater.SetPreviewSwitch(isOn);

    [ScriptFunction]
    public static bool GetPreviewState() => GamePackages.IsPreview;

    [ScriptFunction]
    public static void DRSCheckNeedUpdate() => ProgramUpdateDRS.CheckNeedUpdate();

    [ScriptFunction]
    public static void DRSPopup() => ProgramUpdateDRS.StartSaveUpdate();

    [ScriptFunction]
    public static void CreateGameUpdateBackgroundDialog() => UpdateBackground.Create();

    [ScriptFunction]
    public static void DestroyGameUpdateBackgroundDialog() => UpdateBackground.Destroy();

    [ScriptFunction]
    public static bool IsEvaluation() => GameUpdater.IsEvaluation();

    [ScriptFunction]
    public static bool IsForceGuest() => ClientHost.Instance.IsForceGuest();

    [ScriptFunction]
    public static bool IsNoResourceUpdate() => ClientHost.Instance.IsNoResourceUpdate();

    [ScriptFunction]
    public static bool GetIsIosReview() => ClientHost.Instance.isIosReview;

    [ScriptFunction]
    public static int GetProxySDK() => (int)ClientHost.Instance.GetProxySDK();

    [ScriptFunction(IsLenient = true)]
    public static void SetProxySDK(int channel) => ChannelSdk.Change((SdkProxyChannel)channel);

    [ScriptFunction]
    public static string GetPlatFormVersion() => PlatformConfig.GetPlatformId();

    [ScriptFunction]
    public static string GetSpecialRegion() => PlatformConfig.GetSpecialRegion();

    /// <summary>The directory server's address and port; empty when the publisher has set none.</summary>
    [ScriptFunction]
    public static string GetWebUrl()
    {
        ClientHost host = ClientHost.Instance;
        if (host.serverWebUrl.Length == 0 && PlatformConfig.GetConfig("dir_server") is { } server)
            host.serverWebUrl = $"{server.Text("address")}:{server.Text("port")}";
        return host.serverWebUrl;
    }

    /// <summary>The text that the publisher has set under a name; empty for none.</summary>
    [ScriptFunction]
    public static string GetPlatformConfigTagText([ArgumentError("GetPlatformConfigTagText: first param must be string")] string tag)
        => FindSetting(tag)?.Value ?? "";

    /// <summary>A value that the publisher has set, by two names; empty for none.</summary>
    [ScriptFunction]
    public static string GetPlatformConfigTagAttribute(
        [ArgumentError("GetPlatformConfigTagAttribute: first param1 must be string")] string tag,
        [ArgumentError("GetPlatformConfigTagAttribute: first param2 must be string")] string name)
        => FindSetting(tag)?.Attributes().FirstOrDefault(attribute => attribute.Name.LocalName == name)?.Value ?? "";

    /// <remarks>A name that no element can have is just another that isn't there.</remarks>
    private static XElement? FindSetting(string tag)
        => PlatformConfig.GetPlatformNode()?.Elements().FirstOrDefault(element => element.Name.LocalName == tag);

    private static int[] NumbersOf(PatchVersion version) => [version.major, version.minor, version.patch];
}
