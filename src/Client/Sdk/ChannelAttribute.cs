using Client.Settings;

namespace Client.Sdk;

/// <summary>Says which channel an SDK is for, and who receives what it reports.</summary>
[AttributeUsage(AttributeTargets.Class)]
public abstract class ChannelAttribute(SdkProxyChannel channel) : Attribute
{
    public SdkProxyChannel Channel => channel;

    public abstract Type Receiver { get; }

    /// <summary>The scene object that the SDK sends its reports to.</summary>
    public abstract string ReceiverName { get; }
}
