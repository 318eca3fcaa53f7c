using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk.Channels;

/// <summary>Channel 16.</summary>
[Channel<DunmorSDKCallback>(SdkProxyChannel.Dunmor)]
public sealed class DunmorSdk() : StoreSdk("paiy", DunmorSDKCallback.InitCallback);
