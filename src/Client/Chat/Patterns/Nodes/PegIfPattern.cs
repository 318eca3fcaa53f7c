/*
 * Tries a condition and lets one of two branches decide the result.
 */
namespace Client.Chat.Patterns.Nodes;

internal sealed class PegIfPattern(PegPattern condition, PegPattern then, PegPattern otherwise)
    : PegCompositePattern(condition.Start.Then(then.Start) | otherwise.Start, condition.IsTerminal && then.IsTerminal && otherwise.IsTerminal)
{
    internal override PegPattern ChildAt(int index) => index switch
    {
        0 => condition,
        1 => then,
        _ => otherwise,
    };

    /// <summary>
    /// A matched condition leads to child 1, which starts after what the condition read; a failed
    /// one leads to child 2 at the old position.
    /// </summary>
    internal override int NextChild(int index, bool lastMatched, out bool matched, out bool isTail)
        => index == 0
            ? Continue(lastMatched ? 1 : 2, out matched, out isTail, asTail: true)
            : Finish(lastMatched, out matched, out isTail);
}
