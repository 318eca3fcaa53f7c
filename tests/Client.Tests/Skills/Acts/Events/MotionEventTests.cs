using Client.Skills.Acts;
using Client.Skills.Units;

namespace Client.Tests.Skills.Acts.Events;

public sealed class MotionEventTests : IDisposable
{
    private readonly World _world = new();
    private readonly SkillPreviewActorBuilder _unit = new(new GameObject("somebody"));

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("{}", 0f, 0.9f, 3f, -1.93f)] // the peak
    [InlineData("{}", 0f, 1.4f, 0f, -3f)]
    [InlineData("{}", 4f, 0.9f, 5f, -1.93f)] // never above 5
    [InlineData("{}", 4f, 1.4f, 0f, -3f)] // and down to 0, wherever it began
    [InlineData("""{"Distance":0,"Range":2}""", 1f, 1.4f, 1f, -2f)]
    [InlineData("""{"ValueI":0}""", 0f, 1.4f, 3f, -3f)]
    [InlineData("""{"ValueH":0,"ValueL":0}""", 0f, 0.1f, 2.88f, -0.21f)]
    public void ThrownBackwardsInAnArc(string record, float start, float seconds, float height, float distance)
    {
        _unit.SetWorldPosition(new(0f, start, 0f));
        _unit.InitSkillAct(SkillActionJson.Parse("3\n1000\n" + record));
        Run(0f);
        for (float time = 0.05f; time < seconds + 0.01f; time += 0.05f)
            Run(0.05f);
        Assert.Equal((0f, height, distance), Rounded(_unit.GetWorldPosition()));
    }

    [Fact]
    public void ThrownAgainInTheAirItRisesAboveThePeakBefore()
    {
        _unit.InitSkillAct(SkillActionJson.Parse("3\n1000\n{}"));
        Run(0f);
        Run(0.9f);
        _unit.PlaySkillAct(0f, effectLevel: 3);
        Run(0f);
        Assert.Equal(3f, _unit.GetWorldPosition().Y, 0.01f);
        Run(0.9f);
        Assert.Equal(3.2f, _unit.GetWorldPosition().Y, 0.01f);

        _unit.InitSkillAct(SkillActionJson.Parse("3\n1000\n{}")); // by somebody else
        Run(0f);
        Assert.Equal(3.2f, _unit.GetWorldPosition().Y, 0.01f);
        _unit.GetSkillAct()!.Stop();
        Assert.Equal(0f, _unit.GetWorldPosition().Y);
        Run(0.1f);
        Run(0.1f);
        _unit.PlaySkillAct(0f, effectLevel: 3);
        Run(0f);
        Assert.Equal(0f, _unit.GetWorldPosition().Y);
        Run(0.9f);
        Assert.Equal(3f, _unit.GetWorldPosition().Y, 0.01f);
    }

    [Theory]
    [InlineData("0.5\n15\n{\"Scale\":2,\"TweenTime\":0.1}", 1f, 1f)]
    [InlineData("0.5\n15\n{\"Scale\":2,\"TweenTime\":0.1,\"Duration\":0.25}", 2f, 1f)]
    [InlineData("0.5\n15\n{\"Scale\":2,\"TweenTime\":0.1,\"Duration\":9}", 2f, 2f)] // until the act ends
    public void GrowsForAWhile(string act, float soon, float later)
    {
        _unit.InitSkillAct(SkillActionJson.Parse(act));
        Assert.Equal([soon, later, 1f], [After(0f, 0f, 0.1f, 0.1f), After(0.1f), After(0.3f)]);

        float After(params ReadOnlySpan<float> frames)
        {
            foreach (float seconds in frames)
                Run(seconds);
            return _unit.GetModelObject().Transform.LocalScale.X;
        }
    }

    [Fact]
    public void GroundSinksBelowEverybodyAndComesBack()
    {
        const string act = "1\n21\n{\"Duration\":0.2,\"Distance\":4}";
        _unit.InitSkillAct(SkillActionJson.Parse(act)); // without a ground nothing happens
        Run(0.1f);
        Transform ground = SkillPreviewActorBuilder.StageTransform = new GameObject("ground").Transform;
        _unit.InitSkillAct(SkillActionJson.Parse(act));
        for (int i = 0; i < 5; i++)
            Run(0.1f);
        Assert.Equal(-4f, ground.Position.Y, 0.01f);
        _unit.Release();
        Assert.Equal(0f, ground.Position.Y);
    }

    private static (float, float, float) Rounded(Vector3 position) => (MathF.Round(position.X, 2), MathF.Round(position.Y, 2), MathF.Round(position.Z, 2));

    private void Run(float seconds) => _world.RunFrame(seconds);
}
