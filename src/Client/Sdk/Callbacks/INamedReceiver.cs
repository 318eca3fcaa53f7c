namespace Client.Sdk.Callbacks;

/// <summary>A class of receivers that tells its names before there is one.</summary>
public interface INamedReceiver
{
    static abstract ReceiverNames Names { get; }
}
