using Client.Sdk.Callbacks;

namespace Client.Sdk.Channels;

/// <summary>Channel 16.</summary>
public sealed class DunmorSdk() : StoreSdk("paiy", DunmorSDKCallback.InitCallback);
