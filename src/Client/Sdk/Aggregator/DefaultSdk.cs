namespace Client.Sdk.Aggregator;

/// <summary>Marks a platform that the aggregator has no SDK for: everything but the set-up fails.</summary>
public sealed class DefaultSdk : U8SdkBridge;
