using Client.Sdk.Callbacks;

namespace Client.Sdk.Channels;

/// <summary>Channel 10.</summary>
public sealed class SolvigSdk() : StoreSdk("pay", SolvigSDKCallback.InitCallback);
