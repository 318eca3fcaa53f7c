using Client.Actors.Looks;

namespace Client.Tests.Actors.Looks;

public sealed class HeadLookTests : IDisposable
{
    private readonly ActorWorld _world = new();
    private readonly HeadLookController _look;
    private readonly Transform _neck, _head;

    public HeadLookTests()
    {
        GameObject model = new("model");
        model.Transform.EulerAngles = new(0f, 90f, 0f);
        _neck = Bone("neck", model.Transform);
        _head = Bone("head", _neck);
        _look = model.AddComponent<HeadLookController>();
        _look.segments = [new() { firstTransform = _neck, lastTransform = _head, bendingMultiplier = 1f, thresholdAngleDifference = 10f }];
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(10f, 0f, 1f, 60f, 90f)] // straight ahead
    [InlineData(10f, 0f, -10f, 60f, 125f)] // all but the threshold, since the model looks along x
    [InlineData(-10f, 0f, -1f, 60f, 150f)] // behind: as far as it can
    [InlineData(-10f, 0f, -1f, -60f, 150f)]
    public void HeadTurnsToThePlayerWithinItsLimits(float x, float y, float z, float limit, float degrees)
    {
        _look.segments[0].maxBendingAngle = limit;
        new GameObject("HostPlayer").Transform.Position = _head.Position + new Vector3(x, y, z);
        _world.Run(0.05f, frames: 100);
        Assert.Equal(degrees, _head.EulerAngles.Y, 0.5f);
        Assert.Equal((degrees - 90f) / 2f, _neck.EulerAngles.Y - 90f, 0.5f); // the chain shares the turn

        _look.aimStatus = false;
        _world.Run(0.05f, frames: 60);
        Assert.Equal(90f, _head.EulerAngles.Y, 0.5f);
    }

    [Fact]
    public void ThePlayerDoesNotLookAtHisOwnFeet()
    {
        _look.GameObject.Name = "HostPlayer";
        _world.Run(0.05f, frames: 20);
        Assert.Null(_look.target);
    }

    private static Transform Bone(string name, Transform parent)
    {
        Transform bone = new GameObject(name).Transform;
        bone.SetParent(parent, keepWorldPlacement: false);
        bone.LocalPosition = Axis.Up;
        return bone;
    }
}
