using Client.Sdk.Callbacks;

namespace Client.Sdk.Channels;

/// <summary>Channel 17.</summary>
public sealed class Tavren2Sdk() : StoreSdk("pay", Tavren2SDKCallback.InitCallback);
