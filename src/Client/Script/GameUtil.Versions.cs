using System.Xml.Linq;
using Client.Core;
using Client.Lua;
using Client.Sdk;
using Client.Update.Panels;
using Client.Update.Program;
using Client.Update.Resources;
using HLVEngine.Patcher;
using static Client.Lua.LuaNativeApi;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <remarks>Versions, what the publisher has set for this platform, and the store.</remarks>
public static partial class GameUtil
{
    /// <summary>The installed program's version, its name, and what is in it, all as texts.</summary>
    public static int GetProgramCurrentVersionInfo(nint L)
    {
        InstalledProgram version = GameUpdater.GetProgramCurrentVersionInfo();
        return Give(L, version.valueText, version.name, version.content);
    }

    /// <summary>The resources that the game runs with, as a list of three numbers.</summary>
    public static int GetLocalResourceVersion(nint L) => GiveVersion(L, GameDataInstaller.Instance.LoadLocalVersion());

    /// <summary>The resources that came with the program, as a list of three numbers.</summary>
    public static int GetResBaseVersion(nint L) => GiveVersion(L, UpdateProgressView.GetResBaseVersion());

    /// <summary>The digest of the preview that is installed; none when there is none.</summary>
    public static int GetLocalPreviewPackMd5(nint L) => Give(L, GameDataInstaller.Instance.LoadPreviewPackMd5());

    /// <summary>The digest of the server's newest preview; none when this installation tries none out.</summary>
    public static int GetServerPreviewPackMd5(nint L) => Give(L, GameDataInstaller.Instance.GetServerPreviewPackMd5());

    public static int GetPreviewSwitch(nint L) => Give(L, GameUpdater.GetPreviewSwitch());

    public static int CanTurnOffPreviewSwitch(nint L) => Give(L, GameUpdater.CanTurnOffPreviewSwitch());

    public static int SetPreviewSwitch(nint L) => Do(() => GameUpdater.SetPreviewSwitch(lua_toboolean(L, 1)));

    public static int DRSCheckNeedUpdate(nint L) => Do(ProgramUpdateDRS.CheckNeedUpdate);

    public static int DRSPopup(nint L) => Do(ProgramUpdateDRS.StartSaveUpdate);

    public static int GetPlatFormVersion(nint L) => Give(L, PlatformConfig.GetPlatformId());

    /// <summary>The directory server's address and port; empty when the publisher has set none.</summary>
    public static int GetWebUrl(nint L)
    {
        if (Entry.serverWebUrl.Length == 0 && PlatformConfig.GetConfig("dir_server") is { } server)
            Entry.serverWebUrl = $"{server.Text("address")}:{server.Text("port")}";
        return Give(L, Entry.serverWebUrl);
    }

    /// <summary>The text that the publisher has set under a name; empty for none.</summary>
    public static int GetPlatformConfigTagText(nint L)
    {
        LuaArgument.Check(lua_isstring(L, 1), "GetPlatformConfigTagText: first param must be string");
        return Give(L, FindSetting(L)?.Value ?? "");
    }

    /// <summary>A value that the publisher has set, by two names; empty for none.</summary>
    public static int GetPlatformConfigTagAttribute(nint L)
    {
        LuaArgument.Check(lua_isstring(L, 1), "GetPlatformConfigTagAttribute: first param1 must be string");
        LuaArgument.Check(lua_isstring(L, 2), "GetPlatformConfigTagAttribute: first param2 must be string");
        string name = LuaNativeApi.ToString(L, 2)!;
        return Give(L, FindSetting(L)?.Attributes().FirstOrDefault(attribute => attribute.Name.LocalName == name)?.Value ?? "");
    }

    /// <summary>Bytes that are free where a path lies.</summary>
    public static int GetDiskFreeSpace(nint L) => Give(L, AndroidStorageHelper.GetAvailableBytes(LuaNativeApi.ToString(L, -1) ?? ""));

    /// <remarks>A name that no element can have is just another that isn't there.</remarks>
    private static XElement? FindSetting(nint L)
    {
        string tag = LuaNativeApi.ToString(L, 1)!;
        return PlatformConfig.GetPlatformNode()?.Elements().FirstOrDefault(element => element.Name.LocalName == tag);
    }

    private static int GiveVersion(nint L, PatchVersion version)
    {
        NewTable(L);
        int index = 0;
        foreach (int part in (ReadOnlySpan<int>)[version.major, version.minor, version.patch])
        {
            lua_pushinteger(L, part);
            lua_rawseti(L, -2, ++index);
        }
        return 1;
    }
}
