using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk.Channels;

/// <summary>Channel 17.</summary>
[Channel<Tavren2SDKCallback>(SdkProxyChannel.Tavren2)]
public sealed class Tavren2Sdk() : StoreSdk("pay", Tavren2SDKCallback.InitCallback);
