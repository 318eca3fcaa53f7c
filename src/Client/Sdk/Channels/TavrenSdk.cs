using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk.Channels;

/// <summary>Channel 9.</summary>
[Channel<TavrenSDKCallback>(SdkProxyChannel.Tavren)]
public sealed class TavrenSdk() : StoreSdk("pay", TavrenSDKCallback.InitCallback);
