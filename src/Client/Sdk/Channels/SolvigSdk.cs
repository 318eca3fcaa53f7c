using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk.Channels;

/// <summary>Channel 10.</summary>
[Channel<SolvigSDKCallback>(SdkProxyChannel.Solvig)]
public sealed class SolvigSdk() : StoreSdk("pay", SolvigSDKCallback.InitCallback);
