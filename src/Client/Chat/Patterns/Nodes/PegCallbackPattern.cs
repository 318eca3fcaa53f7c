/*
 * Lets a delegate read the text and checks the position that it gives back.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegCallbackPattern(PegMatchCallback callback) : PegTerminalPattern(PegStart.Anything)
{
    internal override int MatchTerminal(string subject, int position)
    {
        int end = callback(subject, position);
        // An end equal to the position is allowed: a match that reads nothing.
        if (end >= 0 && end < position)
            throw new PegArgumentException("reading cursor must not move backward");
        if (end > subject.Length)
            throw new PegArgumentException("reading cursor must not leave the text");
        // Any refusal becomes -1, since -2 would be taken for HasCaptors.
        return Math.Max(end, -1);
    }
}
