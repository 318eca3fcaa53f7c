using Engine.Animation;
using Engine.Collisions;

namespace Engine.Tests.Animation;

public sealed class RagdollTests : IDisposable
{
    private readonly World _world = new();
    private readonly GameObject _model = new("model");
    private readonly Transform _hips = new GameObject("hips").Transform, _chest = new GameObject("chest").Transform;
    private readonly RagdollManager _ragdoll;
    private readonly List<string> _events = [];

    public RagdollTests()
    {
        BoxCollider ground = new GameObject("ground").AddComponent<BoxCollider>();
        ground.Transform.Position = new(0f, -0.5f, 0f);
        ground.Size = new(50f, 1f, 50f);
        _hips.SetParent(_model.Transform);
        _chest.SetParent(_hips);
        _hips.Position = new(0f, 1f, 0f);
        _chest.Position = new(0f, 1.6f, 0f);
        foreach (Transform bone in (Transform[])[_hips, _chest])
        {
            bone.GameObject.AddComponent<BoxCollider>().Size = new(0.3f, 0.5f, 0.3f);
            bone.GameObject.AddComponent<RigidBody>().IsKinematic = true;
        }
        _chest.GameObject.AddComponent<BodyJoint>().Anchor = new(0f, -0.3f, 0f);
        ClipPlayer player = _model.AddComponent<ClipPlayer>();
        player.Clip = new()
        {
            Name = "stand",
            Length = 1f,
            WrapMode = WrapMode.Loop,
            Tracks =
            [
                new() { Path = "hips", Member = "LocalPosition", Frames = [new(0f, 1f, 0f, 0f)] },
                new() { Path = "hips", Member = "LocalRotation", Frames = [new(0f, 0f, 0f, 1f)] },
            ],
        };
        player.Play();
        _ragdoll = _model.AddComponent<RagdollManager>();
        _ragdoll.Hit = () => _events.Add("hit");
        _ragdoll.TransitionStarted = () => _events.Add("transition");
        _ragdoll.LastEvent = () => _events.Add("last");
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void BodyFallsWhereItIsThrownAndGetsUpThere()
    {
        Run(0.5f);
        Assert.Equal(1f, _hips.Position.Y, 0.001f);
        _ragdoll.StartRagdoll([0], new(30f, 0f, 0f));
        Run(3f);
        Assert.True(_ragdoll.IsFullRagdoll);
        Assert.InRange(_hips.Position.Y, 0.1f, 0.4f);
        Assert.True(_hips.Position.X > 0.3f);
        Vector3 position = _hips.Position;

        _ragdoll.BlendToAnimation();
        Assert.Equal(position, _hips.Position, new NearVector(0.01f)); // no jump
        Run(0.2f);
        Assert.True(_ragdoll.IsGettingUp);
        Assert.InRange(_hips.Position.Y, 0.2f, 0.99f);
        Run(0.5f);
        Assert.Equal(position with { Y = 1f }, _hips.Position, new NearVector(0.02f));
        Assert.Equal(["hit", "transition", "last"], _events);
    }

    [Fact]
    public void WeakPushLeavesItStandingWhenOnlyStrongOnesCount()
    {
        _ragdoll.StartRagdoll([0], new(5f, 0f, 0f), onlyIfStrong: true);
        Assert.False(_ragdoll.IsFullRagdoll);
        _ragdoll.BlendToAnimation(); // harmless
        Assert.Empty(_events);
    }

    private void Run(float seconds)
    {
        for (int frames = (int)MathF.Round(seconds / 0.02f); frames > 0; frames--)
            _world.RunFrame(0.02f);
    }
}
