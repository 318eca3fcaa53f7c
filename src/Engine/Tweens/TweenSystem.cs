namespace Engine.Tweens;

/// <summary>Runs all tweens once a frame, after the components' frame calls.</summary>
internal sealed class TweenSystem : FrameSystem
{
    private readonly List<Entry> _running = [];

    public void Add(Tween tween) => _running.Add(new(tween, Clock.FrameCount));

    public override void Animate()
    {
        int end = _running.Count, kept = 0;
        for (int i = 0; i < end; i++)
        {
            Entry entry = _running[i];
            Tween tween = entry.Tween;
            if (!tween.IsInSequence && entry.Frame != Clock.FrameCount)
                tween.Advance(Clock.FrameTime);
            if (tween.IsAlive && !tween.IsInSequence)
                _running[kept++] = entry;
        }
        _running.RemoveRange(kept, end - kept);
    }

    /// <param name="Frame">The frame in which the tween was made; it runs from the next one on.</param>
    private readonly record struct Entry(Tween Tween, int Frame);
}
