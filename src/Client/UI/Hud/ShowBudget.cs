namespace Client.UI.Hud;

/// <summary>Spreads the cost of many labels that come into sight together: only a few are switched on in one frame.</summary>
internal sealed class ShowBudget
{
    private const int MostPerFrame = 2;

    private int _frame = -1;
    private int _shown;

    public bool TryTake()
    {
        if (_frame != Clock.FrameCount)
            (_frame, _shown) = (Clock.FrameCount, 0);
        return ++_shown <= MostPerFrame;
    }
}
