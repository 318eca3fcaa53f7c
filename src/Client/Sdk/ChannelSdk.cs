using System.Reflection;
using Client.Sdk.Callbacks;
using Client.Settings;
using Engine.Device;

namespace Client.Sdk;

/// <summary>Sets up the SDK of the channel that this build was made for.</summary>
public static class ChannelSdk
{
    private static readonly Lazy<Dictionary<SdkProxyChannel, (Type Sdk, ChannelAttribute Mark)>> Marked = new(() =>
        (from type in typeof(IRQSDK).Assembly.GetTypes()
         where typeof(IRQSDK).IsAssignableFrom(type)
         let mark = type.GetCustomAttribute<ChannelAttribute>()
         where mark is not null
         select (type, mark)).ToDictionary(found => found.mark.Channel));

    /// <summary>The SDKs, by the channels that their marks name.</summary>
    internal static IReadOnlyDictionary<SdkProxyChannel, (Type Sdk, ChannelAttribute Mark)> All => Marked.Value;

    /// <summary>The SDK of a channel; none when the channel has none. Only phones have such SDKs.</summary>
    internal static IRQSDK? Make(SdkProxyChannel channel)
        => DeviceInfo.IsMobile && channel != SdkProxyChannel.None && All.TryGetValue(channel, out (Type Sdk, ChannelAttribute Mark) found)
            ? (IRQSDK?)Activator.CreateInstance(found.Sdk, BindingFlags.DoNotWrapExceptions, null, null, null)
            : null;

    /// <summary>Changes the channel and sets its SDK up.</summary>
    public static void Change(SdkProxyChannel channel)
    {
        ClientHost.Instance.proxySDK = channel;
        Start();
    }

    /// <summary>Only phones have such SDKs.</summary>
    public static void Start()
    {
        if (!DeviceInfo.IsMobile)
            return;
        SDKProxy.ResetInterface();
        if (SDKProxy.GetSdkInterface() is not { } sdk)
            return;
        sdk.Init();
        switch (ClientHost.Instance.proxySDK)
        {
            case SdkProxyChannel.Rquell:
                Log.Info("init rquell sdk");
                RQSDKCallback.InitSdkCallBack();
                break;
            case SdkProxyChannel.Zephwyn or SdkProxyChannel.Kiro:
                Log.Info("init zephwyn sdk");
                ZephSDKCallback.InitSdkCallBack();
                KiroSDKCallback.InitSdkCallBack();
                break;
        }
    }
}
