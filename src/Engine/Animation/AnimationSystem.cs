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
        int end = _drivers.Count, kept = 0;
        for (int i = 0; i < end; i++)
        {
            ClipDriver driver = _drivers[i];
            if (!driver.IsActiveAndEnabled)
                continue;
            _drivers[kept++] = driver;
            driver.RunFrame(Clock.FrameTime);
        }
        _drivers.RemoveRange(kept, end - kept);
    }
}
