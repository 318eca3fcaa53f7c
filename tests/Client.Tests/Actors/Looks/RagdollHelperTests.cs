/*
 * Drops a one-boned model onto a floor as a ragdoll and checks that it falls only when told to,
 * gets up smoothly and gives back the finer physics step when destroyed. The constructor builds
 * the model anew for each test, with a standing clip as its idle pose; the tests then start the
 * fall with PlayRagdoll and run frames of the world.
 */
using Client.Actors.Looks;
using Engine.Animation;
using Engine.Collisions;

namespace Client.Tests.Actors.Looks;

public sealed class RagdollHelperTests : IDisposable
{
    private readonly ActorWorld _world = new();
    private readonly GameObject _model = new("model");
    private readonly Transform _hips = new GameObject("hips").Transform;
    private readonly RagdollHelperHum _helper;

    public RagdollHelperTests()
    {
        BoxCollider ground = new GameObject("ground").AddComponent<BoxCollider>();
        ground.Transform.Position = new(0f, -0.5f, 0f);
        ground.Size = new(50f, 1f, 50f);
        _hips.SetParent(_model.Transform);
        _hips.Position = Axis.Up;
        _hips.GameObject.AddComponent<BoxCollider>().Size = new(0.3f, 0.3f, 0.3f);
        _hips.GameObject.AddComponent<RigidBody>();
        _model.AddComponent<RigidBody>();
        // The capsule surrounds the box of the hips, so the two overlap once the body stands
        // again; the last distance check below depends on this.
        _model.AddComponent<CapsuleCollider>().Center = Axis.Up;
        ActionComponent actions = _model.AddComponent<ActionComponent>();
        actions.animations = [new() { Action = "@idle", clipName = "idle", clip = Standing() }];
        actions.setupKinet();
        _model.AddComponent<RagdollManager>();
        _helper = _model.AddComponent<RagdollHelperHum>();
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void BodyFallsAndGetsUpFromWhereItLies()
    {
        _world.Run(0.02f, frames: 10);
        Assert.Equal(1f, _hips.Position.Y, 0.001f); // nothing falls by itself
        _helper.PlayRagdoll();
        _world.Run(0.02f, frames: 100);
        float lying = _hips.Position.Y;
        // The floor's top is at -0.5 + 1 / 2 = 0 and the hips box has a half height of 0.15, so
        // its centre rests near 0.15, or up to 0.26 on a corner.
        Assert.InRange(lying, 0.1f, 0.3f);
        Assert.False(_model.GetComponent<Collider>()!.Enabled);

        _helper.ResetAni();
        Assert.True(_model.GetComponent<ActionComponent>()!.Enabled);
        _world.Run(0.02f);
        Assert.Equal(lying, _hips.Position.Y, 0.1f); // no jump to the animated pose
        _world.Run(0.02f, frames: 40);
        Assert.Equal(1f, _hips.Position.Y, 0.02f);
        Assert.True(_model.GetComponent<Collider>()!.Enabled);
        Vector3 position = _model.Transform.Position;
        _world.Run(0.02f, frames: 100);
        Assert.Equal(0f, Vector3.Distance(position, _model.Transform.Position), 0.001f); // its own limbs don't push it away
        Assert.Empty(_world.Scripts.Errors);
    }

    [Fact]
    public void WhoeverGoesAwayWhileHeLiesLeavesNoFineStepsBehind()
    {
        _world.Run(0.02f);
        _helper.PlayRagdoll();
        // Taken while the ragdoll is active, so that the comparison shows the step growing again
        // through the destruction alone.
        float falling = Clock.FixedStep;
        _model.DestroyNow();
        Assert.True(Clock.FixedStep > falling);
    }

    /// <summary>
    /// Holds the hips at local height 1, where the constructor puts them too, so standing idle does
    /// not move them.
    /// </summary>
    private static AnimationClip Standing() => new()
    {
        Length = 1f,
        WrapMode = WrapMode.Loop,
        Tracks = [new() { Path = "hips", Member = nameof(Transform.LocalPosition), Frames = [new(0f, 1f, 0f, 0f)] }],
    };
}
