using Client.Sdk.Callbacks;

namespace Client.Sdk.Channels;

/// <summary>Channel 7.</summary>
public sealed class BrakkaSdk() : StoreSdk("pay", BrakkaSDKCallback.InitCallback);
