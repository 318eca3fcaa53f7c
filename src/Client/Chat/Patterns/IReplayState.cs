namespace Client.Chat.Patterns;

/// <summary>The state that captors see, as whoever shows them their texts changes it.</summary>
internal interface IReplayState : ICaptorState
{
    void MoveTo(in PegCaptureRecord record, object? environment);
}
