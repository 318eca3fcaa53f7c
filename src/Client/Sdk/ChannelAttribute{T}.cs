/*
 * Ties a channel to its receiver type at compile time, so a mark can't name a class without
 * INamedReceiver.
 */
using Client.Sdk.Callbacks;
using Client.Settings;

namespace Client.Sdk;

/// <inheritdoc/>
/// <typeparam name="TReceiver">The receiver.</typeparam>
public sealed class ChannelAttribute<TReceiver>(SdkProxyChannel channel) : ChannelAttribute(channel) where TReceiver : INamedReceiver
{
    public override Type Receiver => typeof(TReceiver);

    /// <summary>
    /// Read from the type's static member, so no receiver object has to exist yet.
    /// </summary>
    public override string ReceiverName => TReceiver.Names.ObjectName;
}
