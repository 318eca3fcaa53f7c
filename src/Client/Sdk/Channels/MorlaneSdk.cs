using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk.Channels;

/// <summary>Channel 13.</summary>
[Channel<MorlaneSDKCallback>(SdkProxyChannel.Morlane)]
public sealed class MorlaneSdk() : StoreSdk("paiy", MorlaneSDKCallback.InitCallback);
