namespace Engine.Animation;

/// <summary>Runs all clip players once a frame, between the components' frame calls and their late calls.</summary>
internal sealed class AnimationSystem : WorldSystem
{
    private readonly List<ClipDriver> _drivers = [];

    public void Add(ClipDriver driver)
    {
        if (!_drivers.Contains(driver))
            _drivers.Add(driver);
    }

    public override void Animate()
    {
        _drivers.RemoveAll(static driver => !driver.IsActiveAndEnabled);
        int end = _drivers.Count; // a callback may switch more on: they begin with the next frame
        for (int i = 0; i < end; i++)
        {
            if (_drivers[i].IsActiveAndEnabled)
                _drivers[i].RunFrame(Clock.FrameTime);
        }
    }
}
