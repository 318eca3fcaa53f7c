/*
 * Checks how models react to blows: knocked up, hopping back or sliding away dead. The constructor
 * hangs the model under an actor 20 high, so local positions tell the height above the actor and
 * world positions show whether the parent was respected. Knock-ups belong to the shared
 * KnockUpMotionTable, which Knock advances by hand in steps of 0.02; hops and slides run with the
 * world's frames. A motion must bring its model down again and then leave it alone.
 */
using Client.Core;
using Client.Skills.Reactions;
using Client.Tests.Actors;
using Engine.Animation;
using Engine.Collisions;
using Engine.WKit.Tweens;

namespace Client.Tests.Skills.Reactions;

public sealed class ReactionTests : IDisposable
{
    private readonly ActorWorld _world = new();
    private readonly GameObject _model = new("model");

    public ReactionTests()
    {
        _world.Body.Position = new(0f, 20f, 0f);
        _model.Transform.SetParent(_world.Body, keepWorldPlacement: false);
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void KnockedUpModelsRiseAndSinkBackToTheirActor()
    {
        // The height is read from the curve on this named object: the line from (0, 0) to (2, 6)
        // gives 3 at 1.
        new GameObject("Model Outline Camera").AddComponent<WKTweenPosition>().Curve = AnimationCurve.Linear(0f, 0f, 2f, 6f);
        Assert.Equal("3", _world.Scripts.Run("""return GameUtil.SetBlowUpHigh(GameObject.Find("model"), 1, true)"""));
        float top = Knock(ticks: 300);
        Assert.InRange(top, 2.95f, 3.05f);
        Assert.Equal(20f, _model.Transform.Position.Y);

        // A finished motion must not go on writing the position, or this change would be undone by
        // the next tick.
        _model.Transform.LocalPosition = Axis.Up; // once down, it is left alone
        Knock(ticks: 1);
        Assert.Equal(21f, _model.Transform.Position.Y);

        // Destroyed at once, so that looking up "model" finds the new object and not the old one.
        _model.DestroyNow();
        GameObject next = new("model");
        next.Transform.SetParent(_world.Body, keepWorldPlacement: false);
        _world.Scripts.Run("""GameUtil.SetBlowUpHigh(GameObject.Find("model"), 1, true)"""); // another model under the same name
        Knock(ticks: 20);
        Assert.True(next.Transform.LocalPosition.Y > 0.2f);
    }

    [Fact]
    public void ActorsOfOneNameAreKnockedUpEachForHimself()
    {
        GameObject other = new("other");
        KnockUpMotionTable.Instance.AddOrUpdate("wolf", new(0f, 3f, 1f, chained: true, other));
        Knock(ticks: 30);
        Assert.True(other.Transform.Position.Y > 0.5f);
        // Same key, different model: the new motion must not leave the first model hanging, so
        // that one is checked for 0 at the end.
        KnockUpMotionTable.Instance.AddOrUpdate("wolf", new(0f, 3f, 1f, chained: true, _model));
        Assert.True(Knock(ticks: 300) > 2.9f);
        Assert.Equal(0f, other.Transform.Position.Y);
    }

    [Theory, InlineData(1e-9f), InlineData(0f), InlineData(-1f), InlineData(float.NaN)]
    public void NobodyHangsInTheAirForGood(float duration)
    {
        // Durations that are tiny, zero, negative or not a number would break a division by them
        // or a comparison with them. The model must still be down after two seconds.
        KnockUpMotionTable.Instance.AddOrUpdate("wolf", new(2f, 3f, duration, chained: true, _model));
        Knock(ticks: 100);
        Assert.Equal(0f, _model.Transform.LocalPosition.Y);
    }

    [Fact]
    public void KnockUpsShowBetweenTheirSteps()
    {
        KnockUpMotion motion = new(0f, 3f, 1f, chained: true, _model);
        motion.Tick(0.02f);
        float first = _model.Transform.LocalPosition.Y;
        motion.Tick(0.02f);
        float second = _model.Transform.LocalPosition.Y;
        // Show places the model between the last two ticks: 0.25 is a quarter of the way from the
        // first height to the second.
        motion.Show(0.25f);
        Assert.Equal(first + (second - first) / 4f, _model.Transform.LocalPosition.Y, 0.0001f);
        Assert.True(second > first);
    }

    [Theory]
    [InlineData(true, 1f)]
    [InlineData(false, 1f)]
    [InlineData(false, 0.5f)] // something else slows it down too
    public void TimeGoesOnAfterAHardBlow(bool dies, float scale)
    {
        Clock.TimeScale = scale;
        KnockUpMotion motion = new(0f, 3f, 500f, chained: true, _model);
        motion.Tick(0.02f);
        // A blow of 500 slows time to a tenth of the scale found, not to a fixed 0.1, so with 0.5
        // it is 0.05. The next tick must give back the scale found, even if the model has died
        // meanwhile.
        Assert.Equal(0.1f * scale, Clock.TimeScale);
        if (dies)
            _model.DestroyNow();
        motion.Tick(0.02f);
        Assert.Equal(scale, Clock.TimeScale);
    }

    [Fact]
    public void HopsGoBackAndLeaveTheShadowOnTheGround()
    {
        GameObject shadow = new("entity_shadow_panel_gmo");
        shadow.Transform.SetParent(_model.Transform, keepWorldPlacement: false);
        HitFly hop = _model.AddComponent<HitFly>();
        hop.Init(duration: 1f, backSpeed: 2f, height: 2f, backTime: 0.5f);
        _world.Run(0.5f);
        // Halfway the hop is at its full height of 2. The shadow is a child and would rise too, so
        // it is lowered to 0.1 - 2 = -1.9 and stays just above the ground.
        Assert.Equal((new(0f, 2f, -0.5f), new(0f, -1.9f, 0f)), (_model.Transform.LocalPosition, shadow.Transform.LocalPosition));
        _world.Run(0.5f);
        // It ends 1 back, which matches a backSpeed of 2 times a backTime of 0.5.
        Assert.Equal((new(0f, 0f, -1f), new(0f, 0.1f, 0f), false), (_model.Transform.LocalPosition, shadow.Transform.LocalPosition, hop.Enabled));
    }

    [Fact]
    public void WhoIsHitWhileHoppingStillLandsOnTheGround()
    {
        HitFly hop = _model.AddComponent<HitFly>();
        hop.Init(duration: 1f, backSpeed: 2f, height: 2f, backTime: 0.5f);
        _world.Run(0.5f);
        // Starts a new hop at height 2. Taking that height for the ground would leave the model in
        // the air; the way back adds up instead, 0.5 from the broken hop and 1 from the new one.
        hop.Init(duration: 1f, backSpeed: 2f, height: 2f, backTime: 0.5f);
        _world.Run(0.5f, frames: 2);
        Assert.Equal(new(0f, 0f, -1.5f), _model.Transform.LocalPosition);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void TheDeadSlideToAPlaceOnTheGround(bool hasActions)
    {
        GameObject ground = new("ground") { Layer = GameLayers.Terrain };
        // Two high and centred on the origin, so its top is at 1; the body comes to rest 0.1 above
        // that.
        ground.AddComponent<BoxCollider>().Size = new(50f, 2f, 50f);
        const string fall = """GameUtil.AddDieFlyEffect(actor, v(10, 0, 0), "die")""";
        // The call needs a clip of this name on the model, from either an AnimationController or a
        // ClipPlayer. Without one it does nothing and reports no error.
        _world.Scripts.Run(fall); // without such an animation nothing happens
        _world.Run(0.1f);
        Assert.Equal(0f, _world.Body.Position.X);

        if (hasActions)
            _model.AddComponent<AnimationController>().AddClip(new() { clip = new(), clipName = "die" });
        else
            _model.AddComponent<ClipPlayer>().AddClip(new(), "die");
        _world.Scripts.Run(fall);
        _world.Run(0.02f, frames: 50);
        // Three quarters of the way after one second fits a quadratic slowdown over two: 10 × (1 -
        // 0.5²) = 7.5.
        Assert.Equal(7.5f, _world.Body.Position.X, 0.2f); // it gets slower all the time
        _world.Run(0.02f, frames: 60);
        Assert.Equal(new(10f, 1.1f, 0f), _world.Body.Position);
        Assert.Empty(_world.Scripts.Errors);
    }

    /// <returns>The greatest height above the actor.</returns>
    private float Knock(int ticks)
    {
        float top = 0f;
        for (int i = 0; i < ticks; i++)
        {
            KnockUpMotionTable.Instance.Tick(0.02f);
            // A test may have destroyed the model by now; it then counts as height 0.
            top = MathF.Max(top, _model.Exists() ? _model.Transform.LocalPosition.Y : 0f);
        }
        return top;
    }
}
