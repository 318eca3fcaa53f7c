namespace Engine.Animation;

/// <summary>Runs all clip players once a frame, between the components' frame calls and their late calls.</summary>
internal sealed class AnimationSystem : FrameSystem
{
    public override void Animate()
    {
        foreach (ClipDriver driver in World.Active<ClipDriver>())
            driver.RunFrame(Clock.FrameTime);
    }
}
