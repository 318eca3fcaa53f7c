using Client.Settings;
using Engine.Assets;

namespace Client.Sdk;

/// <summary>Where the Android projects of the channels lie, for the tools that build them.</summary>
public static class SdkChannelFolders
{
    public static readonly string Root = AppPaths.Data + "/../../android_sdk/";

    /// <summary>Each has the name of its channel.</summary>
    public static readonly IReadOnlyDictionary<SdkProxyChannel, string> Names = Enum.GetValues<SdkProxyChannel>()
        .Except([SdkProxyChannel.Channel5, SdkProxyChannel.Channel20]) // numbers without a project
        .ToDictionary(static channel => channel, static channel => channel switch
        {
            SdkProxyChannel.None => "NoneSDK",
            SdkProxyChannel.Kiro => "zephwynSDK", // one project for both
            _ => channel.ToString().ToLowerInvariant() + "SDK",
        });
}
