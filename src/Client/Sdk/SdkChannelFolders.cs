using Client.Settings;
using Engine.Assets;

namespace Client.Sdk;

/// <summary>Where the Android projects of the channels lie, for the tools that build them.</summary>
public static class SdkChannelFolders
{
    public static readonly string Root = AppPaths.Data + "/../../android_sdk/";

    public static readonly IReadOnlyDictionary<SdkProxyChannel, string> Names = new Dictionary<SdkProxyChannel, string>
    {
        [SdkProxyChannel.None] = "NoneSDK",
        [SdkProxyChannel.Rquell] = "rquellSDK",
        [SdkProxyChannel.Oz] = "ozSDK",
        [SdkProxyChannel.Zephwyn] = "zephwynSDK",
        [SdkProxyChannel.Kiro] = "zephwynSDK", // one project for both
        [SdkProxyChannel.U8] = "u8SDK",
        [SdkProxyChannel.Brakka] = "brakkaSDK",
        [SdkProxyChannel.Korea] = "koreaSDK",
        [SdkProxyChannel.Tavren] = "tavrenSDK",
        [SdkProxyChannel.Solvig] = "solvigSDK",
        [SdkProxyChannel.Eskar] = "eskarSDK",
        [SdkProxyChannel.Pelu] = "peluSDK",
        [SdkProxyChannel.Morlane] = "morlaneSDK",
        [SdkProxyChannel.Vistor] = "vistorSDK",
        [SdkProxyChannel.Morlane2] = "morlane2SDK",
        [SdkProxyChannel.Dunmor] = "dunmorSDK",
        [SdkProxyChannel.Tavren2] = "tavren2SDK",
    };
}
