using Client.Diagnostics;

namespace Client.Tests.Diagnostics;

public sealed class FPSTests
{
    [Fact]
    public void FrameRateIsShownAfterAWholeSecond()
    {
        using World world = new();
        world.RunFrame(0.125f); // a sum of such steps has no rounding
        FPS fps = new GameObject("fps").AddComponent<FPS>();
        Run(frames: 32);
        Assert.Equal("", fps.Text);
        Run(frames: 1);
        Assert.Equal("FPS:32.00", fps.Text);

        void Run(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                world.RunFrame(1f / 32f);
                fps.OnGui();
            }
        }
    }
}
