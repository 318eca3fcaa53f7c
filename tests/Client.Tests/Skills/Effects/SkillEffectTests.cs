/*
 * Checks flying missiles, lines between two objects and the lifetime of effects. Scripts start the
 * flights and lines through the Lua globals set up in the constructor, and the test then advances
 * the world in frames whose sum is compared with the given time. The callbacks note something on
 * arrival or at the end, so the notes show that it happened once and not early. SkillFlyFx and
 * SkillLineFx remove themselves when they are done, whereas ActorEffect destroys its whole object.
 */
using Client.Skills.Effects;
using Client.Tests.Actors;
using Engine.Particles;

namespace Client.Tests.Skills.Effects;

public sealed class SkillEffectTests : IDisposable
{
    private readonly ActorWorld _world = new();
    private readonly GameObject _missile = new("missile"), _goal = new("goal");

    /// <summary>
    /// The script looks both objects up by name, so they have to exist by now; the field
    /// initialisers have already made them.
    /// </summary>
    public SkillEffectTests() => _world.Scripts.Run("""
        missile, goal = GameObject.Find("missile"), GameObject.Find("goal")
        function arrived() note(missile.Position.z) end
        function fly(target, ...) GameUtil.PlayFlyFx(missile, actor, target, v(0, 0, 4), ...) end
        """);

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("fly(nil, {}, 2, 1, arrived)", 2f, 0f, "4")] // to the place ahead of the thrower
    [InlineData("fly(nil, {}, 2, 2, arrived)", 1f, 0f, "4")] // a slow start
    [InlineData("fly(nil, { v(0, 8, 0) }, 2, 1, arrived)", 2f, 2f, "4")]
    [InlineData("fly(nil, { v(0, 8, 0), v(0, 8, 0) }, 2, 1, arrived)", 2f, 2f, "4")]
    [InlineData("GameUtil.UnbindUserData(goal) fly(goal, {}, 2, 1, arrived)", 2f, 0f, "4")] // no target any more
    [InlineData("fly(goal, {}, 1, 1, arrived)", 4f, 0f, "8")] // twice as far takes twice as long
    [InlineData("""missile:AddComponent("SkillFlyFx"):Play(actor, nil, v(0, 0, 4), { v(0, 8, 0) }, 2, 1, arrived)""", 2f, 2f, "4")]
    public void MissilesArriveOnceByTheirWay(string call, float halfway, float height, string heard)
    {
        _goal.Transform.Position = new(0f, 0f, 8f);
        _world.Scripts.Run(call);
        // One second in all, half of a two-second flight. With an exponent of 2 the way covered is
        // 0.5 squared, a quarter of 4, so the missile is at 1. The goal is 8 away instead of 4, so
        // its given time of 1 becomes 2.
        _world.Run(0.25f, frames: 4);
        Assert.Equal(0f, Vector3.Distance(new(0f, height, halfway), _missile.Transform.Position), 0.001f);
        Assert.Empty(_world.Heard);
        _world.Run(0.25f, frames: 5);
        // A second arrival would add to the notes, so an exact match also proves the callback ran
        // once.
        Assert.Equal((heard, null), (_world.Heard, _missile.GetComponent<SkillFlyFx>()));
    }

    [Theory]
    [InlineData("nil, {}, 0, 1, arrived", "4")]
    [InlineData("goal, { v(1, 1, 1) }, 1, 1, arrived", "8")] // thrown from where it would fly to without a target
    public void FlightsWithoutATimeAreOverAtOnce(string flight, string heard)
    {
        _goal.Transform.Position = new(0f, 0f, 8f);
        // This puts the missile on the place ahead, 4 along Z. The length that flight times are
        // measured against is then zero, and the flight must still end at its goal.
        if (flight.StartsWith("goal"))
            _missile.Transform.Position = new(0f, 0f, 4f);
        _world.Scripts.Run($"fly({flight})");
        _world.Run(0.1f);
        Assert.Equal(heard, _world.Heard);
    }

    [Theory]
    [InlineData("fly(nil, 5, 1, 1)", "PlayFlyFx: param 3 must be table")]
    [InlineData("fly(nil, {}, 1, 1, 7)", "PlayFlyFx: param 6 must be function")]
    [InlineData("GameUtil.PlayFlyFx(missile, actor, nil, 3, {}, 1, 1)", "PlayFlyFx: param 2 must be table")]
    public void WrongFlightsChangeNothing(string call, string message)
    {
        // The message numbers parameters from the target on, leaving out missile and actor: the
        // fourth argument of PlayFlyFx is reported as 2, the eighth as 6.
        Assert.Contains(message, _world.Scripts.Run($"return select(2, pcall(function() {call} end))"));
        Assert.Null(_missile.GetComponent<SkillFlyFx>());
    }

    [Fact]
    public void LinesReachFromTheirSourceToTheirTargetUntilTheirTimeIsUp()
    {
        _goal.Transform.Position = new(5f, 0f, 0f);
        // The actor faces along X, so the offset of 2 ahead puts the line's start at x = 2. The
        // goal at 5 leaves a length of 3, which becomes the Z scale.
        _world.Body.Forward = Axis.Right;
        _world.Scripts.Run("""
            beam = missile:AddComponent("SkillLineFx")
            beam:Play(actor, goal, 1, v(0, 0, 2), function() note("end") end)
            """);
        _world.Run(0.25f);
        Transform line = _missile.Transform;
        Assert.Equal(3f, line.LocalScale.Z, 0.001f);
        Assert.Equal(0f, Vector3.Distance(new(2f, 0f, 0f), line.Position), 0.001f);
        Assert.Equal(0f, Vector3.Distance(Axis.Right, line.Forward), 0.001f);

        _world.Scripts.Run("beam:ChangeTarget(nil)");
        // Two seconds pass without a target, twice the line's time, yet it doesn't end; the line
        // is only hidden.
        _world.Run(0.25f, frames: 8); // its time stands still
        Assert.False(_missile.ActiveSelf);
        _world.Scripts.Run("beam:ChangeTarget(actor)");
        // Brings the time used to 0.75 of 1. The line now runs from x = 2 back to the actor at 0,
        // hence a length of 2.
        _world.Run(0.25f, frames: 2);
        Assert.Equal(2f, line.LocalScale.Z, 0.001f);
        Assert.Empty(_world.Heard);
        _world.Run(0.25f, frames: 2);
        Assert.Equal(("end", null), (_world.Heard, _missile.GetComponent<SkillLineFx>()));
    }

    [Fact]
    public void EffectsLiveFromWhenTheyPlayAndStandStillWithTheirSpeed()
    {
        ParticleSystem sparks = _missile.AddComponent<ParticleSystem>();
        ActorEffect effect = _missile.AddComponent<ActorEffect>();
        effect.Init(lifeTime: 1f, keepAlive: false);
        // Without Play the effect counts as over, but its object isn't destroyed.
        _world.Run(0.5f, frames: 4);
        Assert.True(effect.LifeOver && _missile.Exists());

        effect.SetSpeed(0f);
        effect.Play(level: 3);
        // Two seconds at speed 0 use up none of the one-second life, and the particles stand still
        // as well.
        _world.Run(0.5f, frames: 4);
        Assert.True(!effect.LifeOver && _missile.Exists() && sparks.SimulationSpeed == 0f);
        effect.SetSpeed(2f);
        _world.Run(0.5f);
        Assert.True(_missile.Exists());
        _world.Run(0.5f);
        Assert.False(_missile.Exists());
    }

    [Theory]
    [InlineData(0f, false), InlineData(1f, true)]
    public void EffectsWithoutAnEndStay(float lifeTime, bool keepAlive)
    {
        ActorEffect effect = _missile.AddComponent<ActorEffect>();
        effect.Init(lifeTime, keepAlive);
        effect.Play(level: 1);
        _world.Run(1f, frames: 5);
        Assert.True(_missile.Exists());
    }
}
