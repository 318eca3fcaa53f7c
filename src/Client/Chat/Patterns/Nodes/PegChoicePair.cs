namespace Client.Chat.Patterns.Nodes;

internal sealed class PegChoicePair(PegPattern first, PegPattern second) : PegCompositePattern(first.Start | second.Start, first.IsTerminal && second.IsTerminal)
{
    internal override PegPattern ChildAt(int index) => index == 0 ? first : second;

    internal override int NextChild(int index, bool lastMatched, out bool matched, out bool isTail)
        => !lastMatched && index == 0 ? Continue(1, out matched, out isTail, asTail: true) : Finish(lastMatched, out matched, out isTail);
}
