using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk.Channels;

/// <summary>Channel 14.</summary>
[Channel<VistorSDKCallback>(SdkProxyChannel.Vistor)]
public sealed class VistorSdk() : StoreSdk("paiy", VistorSDKCallback.InitCallback);
