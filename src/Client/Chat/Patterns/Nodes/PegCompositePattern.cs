/*
 * Matches patterns made of others straight on the text, without a walk by the matcher. The loop
 * asks the subclass for a child, tries it and reports the result back through NextChild, until
 * that gives -1. Subclasses differ only in which child comes next and when they finish.
 */
namespace Client.Chat.Patterns.Nodes;

/// <summary>A pattern made of others.</summary>
internal abstract class PegCompositePattern(PegStart start, bool isTerminal, PegPatternStyle style = PegPatternStyle.Normal) : PegPattern(start, style, isTerminal)
{
    internal sealed override int MatchTerminal(string subject, int position)
    {
        int end = position;
        int index = FirstChild(out _);
        bool matched = false;
        while (index >= 0)
        {
            PegPattern child = ChildAt(index);
            // A captor on a child needs records, which aren't made here, so the whole attempt is
            // given up. The pattern's own captor is left to the caller.
            int childEnd = child.GetCaptor() is null ? child.MatchTerminal(subject, end) : HasCaptors;
            if (childEnd == HasCaptors)
                return HasCaptors;
            // A failed child moves nothing: an alternative tried after it begins at the same
            // position.
            if (childEnd >= 0)
                end = childEnd;
            index = NextChild(index, childEnd >= 0, out matched, out _);
        }
        // A predicate gives back where it began, however far its children read.
        return !matched ? -1 : Style == PegPatternStyle.Predicate ? position : end;
    }

    internal override int FirstChild(out bool isTail)
    {
        isTail = false;
        return 0;
    }

    /// <summary>The pattern is finished.</summary>
    protected static int Finish(bool result, out bool matched, out bool isTail)
    {
        (matched, isTail) = (result, false);
        return -1;
    }

    protected static int Continue(int index, out bool matched, out bool isTail, bool asTail = false)
    {
        (matched, isTail) = (true, asTail);
        return index;
    }
}
