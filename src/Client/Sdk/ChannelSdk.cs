using Client.Sdk.Callbacks;
using Client.Settings;
using Engine;
using Engine.Device;

namespace Client.Sdk;

/// <summary>Sets up the SDK of the channel that this build was made for.</summary>
public static class ChannelSdk
{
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
