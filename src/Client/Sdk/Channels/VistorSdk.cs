using Client.Sdk.Callbacks;

namespace Client.Sdk.Channels;

/// <summary>Channel 14.</summary>
public sealed class VistorSdk() : StoreSdk("paiy", VistorSDKCallback.InitCallback);
