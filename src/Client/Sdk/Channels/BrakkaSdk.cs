using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk.Channels;

/// <summary>Channel 7.</summary>
[Channel<BrakkaSDKCallback>(SdkProxyChannel.Brakka)]
public sealed class BrakkaSdk() : StoreSdk("pay", BrakkaSDKCallback.InitCallback);
