/*
 * Keeps the text, the capture records and the end of a finished match; each ProcessCapture call
 * replays the same records on a fresh captor state.
 */
using System.Runtime.InteropServices;

namespace Client.Chat.Patterns;

/// <inheritdoc cref="IMatchResult"/>
internal sealed class MatchResult(string subject, List<PegCaptureRecord> captures, int endPosition) : IMatchResult
{
    public int EndPosition => endPosition;

    public void ProcessCapture(object? processParam) => new PegResultCaptorState(subject, processParam).Replay(CollectionsMarshal.AsSpan(captures));

    public override string ToString() => $"MatchResult {{EndPosition = {endPosition}}}";
}
