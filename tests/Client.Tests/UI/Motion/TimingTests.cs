using Client.UI.Motion;

namespace Client.Tests.UI.Motion;

public sealed class TimingTests : IDisposable
{
    private readonly World _world = new();
    private readonly GameObject _target = new("target");

    public void Dispose() => _world.Dispose();

    [Fact]
    public void FullTurnGoesThroughAllAngles()
    {
        TweenRotation360 tween = _target.AddComponent<TweenRotation360>();
        tween.to = new(0f, 0f, 360f);
        tween.Sample(0.25f, isFinished: false);
        Assert.Equal(90f, _target.Transform.LocalEulerAngles.Z, 0.01f);
    }

    [Theory]
    [InlineData(1f, "-bca")]
    [InlineData(-1f, "cbac")]
    public void ObjectsAreShownOneAfterTheOther(float framerate, string shown)
    {
        UISceneObjectAnimation animation = _target.AddComponent<UISceneObjectAnimation>();
        animation.frames = [new("a"), new("b"), new("c")];
        animation.ignoreTimeScale = false;
        animation.framerate = framerate;
        string seen = "";
        for (int i = 0; i < shown.Length; i++)
        {
            _world.RunFrame(1.01f);
            GameObject[] visible = [.. animation.frames.OfType<GameObject>().Where(frame => frame.ActiveSelf)];
            seen += visible.Length == 1 ? visible[0].Name : "-";
        }
        Assert.Equal(shown, seen);
    }

    [Theory]
    [InlineData(0, "111")]
    [InlineData(2, "001001001")]
    public void RequestsArePassedOnOneByOne(int waitFrames, string expected)
    {
        UIDelayNotify notify = _target.AddComponent<UIDelayNotify>();
        notify.waitFrames = waitFrames;
        int count = 0;
        notify.onFinished.AddListener(() => count++);
        for (int i = 0; i < 3; i++)
            notify.BeginInvoke();
        foreach (char frame in expected + "00")
        {
            int before = count;
            _world.RunFrame(0.02f);
            Assert.Equal(frame - '0', count - before);
        }
    }

    [Fact]
    public void ObjectsEndAfterTheirTimeAndWhenSwitchedOff()
    {
        UISelfDeactive hidden = _target.AddComponent<UISelfDeactive>();
        GameObject short1 = new("short"), long1 = new("long"), endless = new("endless");
        short1.AddComponent<UISelfDestory>();
        long1.AddComponent<UISelfDestory>()._LifeTime = 5f;
        endless.AddComponent<UISelfDestory>()._LifeTime = 0f;
        _world.RunFrame(1.1f);
        Assert.False(_target.ActiveSelf);
        Assert.False(short1.Exists());
        Assert.True(long1.Exists() && endless.Exists());
        endless.SetActive(false);
        Assert.False(endless.Exists());

        _target.SetActive(true); // its time starts anew
        _world.RunFrame(0.5f);
        Assert.True(_target.ActiveSelf);
        hidden.Enabled = false;
        Assert.False(_target.ActiveSelf);
    }
}
