namespace Client.Sdk.Callbacks;

/// <summary>What a receiver is known by.</summary>
/// <param name="ObjectName">The scene object that the channel's SDK sends its answers to.</param>
/// <param name="LogTag">Begins and ends a report in the log.</param>
/// <param name="PayloadTag">Stands before what was reported.</param>
public sealed record ReceiverNames(string ObjectName, string LogTag, string PayloadTag)
{
    public ReceiverNames(string objectName, string logTag) : this(objectName, logTag, logTag + " :") { }
}
