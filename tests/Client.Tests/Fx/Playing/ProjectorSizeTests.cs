using Client.Fx.Playing;
using Client.Tests.Actors;
using Engine.Rendering.Renderers;

namespace Client.Tests.Fx.Playing;

public sealed class ProjectorSizeTests : IDisposable
{
    private readonly ActorWorld _world = new();
    private readonly GameObject _mark = new("mark");
    private readonly Projector _head, _body;

    public ProjectorSizeTests()
    {
        (_head, _body) = (AddProjector("ProjectorCompHead"), AddProjector("body"));
        _body.Transform.LocalPosition = new(1f, 2f, 3f);
        _body.GameObject.AddComponent<FXTweenScale>().Enabled = false;
        _world.Scripts.Run("""mark = GameObject.Find("mark"):AddComponent("FXTweenProjectorMan")""");
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("", 2.4f, 12.384f, 6f, 0.4f)] // 4 wide and 10 long from the start
    [InlineData("mark:SetFxSize(2, 5)", 1.2f, 6.192f, 3f, 0.4f)]
    [InlineData("mark:SetFxRadius(5)", 2.4f, 12.384f, 6f, 0.4f)] // only for circles
    public void StripsReachAheadFromTheirStart(string call, float headSize, float headPlace, float bodySize, float proportions)
    {
        _world.Scripts.Run(call);
        Assert.Equal((headSize, new(0f, 0f, headPlace)), (_head.OrthographicSize, _head.Transform.LocalPosition));
        Assert.Equal((bodySize, proportions, new(1f, 2f, bodySize)), (_body.OrthographicSize, _body.AspectRatio, _body.Transform.LocalPosition));
    }

    [Fact]
    public void CirclesHaveARadius()
    {
        _world.Scripts.Run("mark.mType = 1 mark:SetFxRadius(5) mark:SetFxSize(2, 5) mark:SetPosition(v(1, 2, 3))");
        Assert.Equal((6f, 6f, 6f), (_head.OrthographicSize, _body.OrthographicSize, _body.GetComponent<FXTweenScale>()!.to));
        Assert.Equal(new(1f, 22f, 3f), _mark.Transform.Position);
    }

    private Projector AddProjector(string name)
    {
        GameObject part = new(name);
        part.Transform.SetParent(_mark.Transform);
        return part.AddComponent<Projector>();
    }
}
