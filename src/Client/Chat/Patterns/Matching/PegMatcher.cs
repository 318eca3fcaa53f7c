/*
 * Runs a pattern over a text as a loop: Run enters the root, and Step gives the innermost frame
 * its next child or finishes it, until no frame is left. A child's outcome reaches its parent
 * through _matched and _position, which the parent's next Step reads. Enter settles quick
 * failures, terminals and recalled results without a frame, and Leave undoes position and captures
 * after a failure. Ordinary captures go to _captures for the result; those for judges go to
 * _matchTimeCaptures and are replayed during the match. No field is reset, so an instance serves
 * one Run.
 */
using System.Runtime.InteropServices;
using Client.Chat.Patterns.Nodes;

namespace Client.Chat.Patterns.Matching;

/// <summary>Matches one parsing expression against the beginning of one text, without recursion.</summary>
/// <remarks>
/// The patterns being matched lie on a stack of its own, so no text is too deep for it. A child whose result will be its
/// parent's takes the parent's place there.
/// </remarks>
internal sealed class PegMatcher(PegPattern root, string text, object? processParam) : PegResultCaptorState(text, processParam)
{
    private readonly Dictionary<PegPattern, PegPattern> _bindings = [];
    private readonly Stack<PegCaptureStatus> _statuses = [];
    private readonly PegCaptureLog _captures = new(text.Length);
    private readonly List<PegCaptureRecord> _matchTimeCaptures = [];

    /// <summary>None once judges or captors have a say, since they may answer differently each time.</summary>
    private PegMemory? _memory = new(text.Length);

    private PegMatchFrame[] _frames = new PegMatchFrame[16];
    private int _depth;
    private int _position;
    /// <summary>
    /// Counts the predicates around the current place. Above zero no ordinary capture is logged,
    /// since a predicate only looks ahead.
    /// </summary>
    private int _predicateDepth;

    /// <summary>How the pattern went that has finished last.</summary>
    private bool _matched = true;

    public override int StackDepth => _depth;

    /// <summary>
    /// Looks only at the innermost status: a judged pattern inside a predicate hides it, so
    /// captures for that judge are still recorded.
    /// </summary>
    private bool IsInPredicate => _statuses.TryPeek(out PegCaptureStatus status) && status.Style == PegPatternStyle.Predicate;

    public MatchResult? Run()
    {
        Enter(root, isTail: false);
        while (_depth > 0)
            Step(ref _frames[_depth - 1]);
        return _matched ? new(Subject, _captures.ToList(), _position) : null;
    }

    public override void SetMatchTimeDynamicPattern(PegPattern placeholder, PegPattern pattern)
    {
        if (!PegArgCheck.NotNull(placeholder, 1).IsDynamic)
            throw new PegArgumentException("bad param #1 (must be dynamic pattern)");
        // Enter looks a binding up just once, so a dynamic pattern bound to another would stay
        // unresolved.
        if (PegArgCheck.NotNull(pattern, 2).IsDynamic)
            throw new PegArgumentException("bad param #2 (must not be dynamic pattern)");
        _bindings[placeholder] = pattern;
    }

    /// <summary>Goes on to the next child of the innermost pattern, or finishes that one.</summary>
    private void Step(ref PegMatchFrame frame)
    {
        PegPattern pattern = frame.Pattern;
        PegAtLeastPattern? row = pattern as PegAtLeastPattern;
        bool matched = true, isTail;
        int next;
        // A row whose last child matched nothing stops once its minimum is met. With Min 2, an
        // empty match at index 0 goes on (1 < 2), and one at index 1 ends the row (2 >= 2).
        if (frame.ChildIndex < 0)
            next = pattern.FirstChild(out isTail);
        else if (row is not null && _matched && _position == frame.ChildStart && frame.ChildIndex + 1 >= row.Min)
            (next, isTail) = (-1, false); // it would match nothing for ever
        else
            next = pattern.NextChild(frame.ChildIndex, _matched, out matched, out isTail);

        // Past its minimum a row can't fail any more, so its end from here may be known already. A
        // recall moves _position there, and the row finishes below.
        if (next >= 0 && !(row is not null && next >= row.Min && TryRecall(row, ref frame.RowRun)))
        {
            // Both must be stored before Enter, which may move the frames to a bigger array or
            // hand this frame to the child.
            frame.ChildIndex = next;
            frame.ChildStart = _position;
            Enter(pattern.ChildAt(next), isTail);
            return;
        }
        // A failed last child has already put the position back, so this is where the row ends. It
        // comes before CompleteCapture, which keeps the row's own closing record out of what is
        // remembered.
        if (frame.RowRun > 0)
            _memory?.End(frame.RowRun, matched: true, _position, _captures.Last);
        if (matched)
        {
            CompleteCapture(frame);
            if (frame.Style == PegPatternStyle.MatchTime)
                matched = Judge(pattern, frame.CaptureIndex);
        }
        Leave(matched);
    }

    private void Enter(PegPattern pattern, bool isTail)
    {
        if (pattern.IsDynamic && !_bindings.TryGetValue(pattern, out pattern!))
            throw new PegArgumentException("fail to get real value of dynamic pattern");
        // Fails before a frame exists, so there is nothing to undo.
        if (!pattern.Start.Fits(Subject, _position))
        {
            _matched = false;
            return;
        }
        if (pattern.IsTerminal && TryMatchTerminal(pattern))
            return;

        // A tail child can take the frame only if the parent has nothing left to do at its end: no
        // record to complete, no judge, no predicate to close. The saved place stays the parent's,
        // so a failing child goes back to where the parent began.
        bool replacesParent = isTail && _frames[_depth - 1] is { CaptureIndex: < 0, Style: PegPatternStyle.Normal or PegPatternStyle.MatchTimeCapture };
        int run = replacesParent ? _frames[_depth - 1].Run : 0;
        if (pattern is PegProxyPattern && TryRecall(pattern, ref run))
            return;
        if (!replacesParent)
            AddFrame();
        // Taken after AddFrame, since an earlier reference could point into the array that Resize
        // has replaced.
        ref PegMatchFrame frame = ref _frames[_depth - 1];
        frame.Pattern = pattern;
        frame.Style = pattern.Style;
        frame.ChildIndex = -1;
        frame.Run = run;
        frame.RowRun = 0;
        frame.CaptureIndex = BeginCapture(pattern, frame.Style);
    }

    /// <summary>Makes room for a pattern that goes back to this place when it fails.</summary>
    private void AddFrame()
    {
        if (_depth == _frames.Length)
            Array.Resize(ref _frames, _depth * 2);
        // Saved before BeginCapture adds anything, so a failure takes back the pattern's own
        // opening record too.
        ref PegMatchFrame frame = ref _frames[_depth++];
        frame.SavedPosition = _position;
        frame.SavedCapture = _captures.Last;
        frame.SavedMatchTimeCount = _matchTimeCaptures.Count;
    }

    private void Leave(bool matched)
    {
        ref PegMatchFrame frame = ref _frames[--_depth];
        if (!matched)
        {
            _position = frame.SavedPosition;
            _captures.Last = frame.SavedCapture;
            CollectionsMarshal.SetCount(_matchTimeCaptures, frame.SavedMatchTimeCount);
        }
        if (frame.Style is PegPatternStyle.MatchTime or PegPatternStyle.Predicate)
        {
            PegCaptureStatus status = _statuses.Pop();
            if (status.Style == PegPatternStyle.Predicate)
            {
                _predicateDepth--;
                // A predicate consumes nothing. The place comes from the status, since the frame's
                // saved one may be the parent's: if the parent began at 0 and its tail predicate
                // at 1, matching goes on at 1.
                if (matched)
                    _position = status.Position;
            }
        }
        // Waits until the position has been put back, so that the final one is remembered.
        if (frame.Run > 0)
            _memory?.End(frame.Run, matched, _position, _captures.Last);
        _matched = matched;
    }

    /// <summary>Lets a pattern read the text itself; false when it can't because there are captors inside it.</summary>
    private bool TryMatchTerminal(PegPattern pattern)
    {
        int end = pattern.MatchTerminal(Subject, _position);
        _matched = end >= 0;
        // HasCaptors is no failure: false makes Enter match the pattern child by child. Any other
        // negative number is a finished failure.
        if (!_matched)
            return end != PegPattern.HasCaptors;
        if (_predicateDepth == 0 && pattern.GetCaptor() is { } captor && pattern.Style == PegPatternStyle.Normal)
            _captures.AddWhole(captor, _position, end);
        _position = end;
        return true;
    }

    /// <summary>Takes over the result that a pattern had here before.</summary>
    private bool TryRecall(PegPattern pattern, ref int run)
    {
        // Results from inside a predicate lack ordinary captures, so the memory is told which kind
        // is asked for.
        if (_memory is null || !_memory.TryRecall(pattern, _predicateDepth > 0, _position, _captures.Last, ref run, out PegOutcome outcome))
            return false;
        _matched = outcome.Matched;
        if (_matched)
        {
            _position = outcome.Position;
            _captures.AddAgain(outcome.CaptureBefore, outcome.LastCapture);
        }
        return true;
    }

    /// <summary>Gives the index of the record that the pattern will have to complete, or -1.</summary>
    private int BeginCapture(PegPattern pattern, PegPatternStyle style)
    {
        ICaptor? captor = pattern.GetCaptor();
        switch (style)
        {
            case PegPatternStyle.Normal:
                return captor is null || _predicateDepth > 0 ? -1 : _captures.Begin(captor, _position);
            case PegPatternStyle.Predicate:
                _statuses.Push(new(style, _position));
                _predicateDepth++;
                return -1;
            case PegPatternStyle.MatchTimeCapture when captor is null || IsInPredicate:
                return -1;
        }
        // Holds for the rest of the match; open runs keep their numbers, which the null checks
        // then ignore.
        _memory = null;
        if (style == PegPatternStyle.MatchTime)
            _statuses.Push(new(style, _position));
        if (captor is not null)
            _matchTimeCaptures.Add(new(captor, PegCaptureEvent.PreProcess, _position, 0));
        // Either way this is where the pattern's records begin. With three records before it, a
        // captor makes four and gives 3; without one the count is already 3, the place of the
        // first inner record.
        return _matchTimeCaptures.Count - (captor is null ? 0 : 1);
    }

    private void CompleteCapture(in PegMatchFrame frame)
    {
        if (frame.CaptureIndex < 0)
            return;
        if (frame.Style == PegPatternStyle.Normal)
            _captures.Complete(frame.CaptureIndex, _position);
        else if (frame.Pattern.GetCaptor() is not null)
        {
            // The opening record gets its end too, so both records carry the whole range when they
            // are replayed.
            PegCaptureRecord begun = _matchTimeCaptures[frame.CaptureIndex] with { End = _position };
            _matchTimeCaptures[frame.CaptureIndex] = begun;
            _matchTimeCaptures.Add(begun with { Event = PegCaptureEvent.PostProcess });
        }
    }

    /// <summary>Runs the captors inside a pattern that has matched, then asks its judge.</summary>
    private bool Judge(PegPattern pattern, int firstCapture)
    {
        Replay(CollectionsMarshal.AsSpan(_matchTimeCaptures)[firstCapture..]);
        // These captors have run, so their records go; otherwise an outer judge would run them
        // again.
        CollectionsMarshal.SetCount(_matchTimeCaptures, firstCapture);
        return pattern.GetJudger()?.IsMatch(this) ?? true;
    }
}
