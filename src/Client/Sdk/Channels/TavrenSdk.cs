using Client.Sdk.Callbacks;

namespace Client.Sdk.Channels;

/// <summary>Channel 9.</summary>
public sealed class TavrenSdk() : StoreSdk("pay", TavrenSDKCallback.InitCallback);
