using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk.Channels;

/// <summary>Channel 15.</summary>
[Channel<Morlane2SDKCallback>(SdkProxyChannel.Morlane2)]
public sealed class Morlane2Sdk() : StoreSdk("paiy", Morlane2SDKCallback.InitCallback);
