using Client.Sdk.Callbacks;

namespace Client.Sdk.Channels;

/// <summary>Channel 13.</summary>
public sealed class MorlaneSdk() : StoreSdk("paiy", MorlaneSDKCallback.InitCallback);
