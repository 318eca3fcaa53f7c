namespace Client.Chat.Patterns;

/// <summary>What a record asks of its captor.</summary>
public enum PegCaptureEvent
{
    None,
    PreProcess,
    PostProcess,
}
