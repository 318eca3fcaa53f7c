namespace Client.Chat.Patterns;

/// <summary>What a record asks of its captor; both for a text without captures inside.</summary>
[Flags]
public enum PegCaptureEvent
{
    None,
    PreProcess,
    PostProcess,
}
