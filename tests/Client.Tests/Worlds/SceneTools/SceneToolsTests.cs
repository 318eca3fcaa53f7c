using Client.Worlds.SceneTools;

namespace Client.Tests.Worlds.SceneTools;

public sealed class SceneToolsTests : IDisposable
{
    private readonly World _world = new();
    private readonly GameObject _parent = new("parent");
    private readonly GameObject _child = new("child");

    public SceneToolsTests() => _child.Transform.SetParent(_parent.Transform);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void DelayedObjectAppearsWithAllBelowIt()
    {
        _child.SetActive(false);
        _parent.AddComponent<Delay>();
        _world.RunFrame(0.1f);
        Assert.False(_parent.ActiveSelf);
        Clock.TimeScale = 0f;
        _world.RunFrame(5f);
        Assert.False(_parent.ActiveSelf);
        Clock.TimeScale = 1f;
        _world.RunFrame(0.9f);
        Assert.False(_parent.ActiveSelf);
        _world.RunFrame(0.2f);
        Assert.True(_child.ActiveInHierarchy);
    }

    [Theory, InlineData(0f, 2), InlineData(1f, 3)]
    public void ObjectIsDestroyedAfterItsTime(float lifetime, int frames)
    {
        _parent.AddComponent<DestroyAfterTime>().lifetime = lifetime;
        for (int i = 1; i < frames; i++)
        {
            Assert.True(_child.Exists());
            _world.RunFrame(0.5f);
        }
        _world.RunFrame(0.5f);
        Assert.False(_child.Exists());
    }

    [Fact]
    public void GlideSlowsDownAndLandsOnItsEnd()
    {
        GameObject end = new("end") { Transform = { Position = new(8f, 0f, 0f), EulerAngles = new(0f, 90f, 0f) } };
        TransformLerp glide = _parent.AddComponent<TransformLerp>();
        glide.speed = 2f;
        glide.target = _child.Transform;
        glide.end = end.Transform;
        _world.RunFrame(0.25f);
        Assert.Equal(0f, _child.Transform.Position.X); // only a call starts it

        glide.SetEnd(end.Transform);
        _world.RunFrame(0.125f);
        Assert.Equal(2f, _child.Transform.Position.X, tolerance: 1e-4f);
        _world.RunFrame(0.125f);
        Assert.Equal(5f, _child.Transform.Position.X, tolerance: 1e-4f);
        _world.RunFrame(0.25f);
        Assert.Equal(8f, _child.Transform.Position.X, tolerance: 1e-4f);
        Assert.Equal(90f, _child.Transform.EulerAngles.Y, tolerance: 0.1f);
        _world.RunFrame(0.25f); // past the end: the move is over
        end.Transform.Position = Vector3.Zero;
        _world.RunFrame(0.25f);
        Assert.Equal(8f, _child.Transform.Position.X, tolerance: 1e-4f);

        glide.SetEnd(end.Transform);
        end.Destroy();
        _world.RunFrame(0.25f);
        Assert.Equal(8f, _child.Transform.Position.X, tolerance: 1e-4f);
    }
}
