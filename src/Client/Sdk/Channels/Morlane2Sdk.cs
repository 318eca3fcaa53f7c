using Client.Sdk.Callbacks;

namespace Client.Sdk.Channels;

/// <summary>Channel 15.</summary>
public sealed class Morlane2Sdk() : StoreSdk("paiy", Morlane2SDKCallback.InitCallback);
