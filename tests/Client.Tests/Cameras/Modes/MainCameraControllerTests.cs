using Client.Cameras.Modes;

namespace Client.Tests.Cameras.Modes;

public sealed class MainCameraControllerTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(1, 0, 0, 360)]
    [InlineData(0, 0, 1, 90)]
    [InlineData(-1, 0, 0, 180)]
    [InlineData(0, 0, -1, 270)]
    [InlineData(0, 5, 0, 180)]
    public void YawRunsFromXToZ(float x, float y, float z, float yaw)
        => Assert.Equal(yaw, MainCameraController.GetDegree(new(x, y, z)), 0.01f);

    [Theory]
    [InlineData(350, 10, 20)]
    [InlineData(10, 350, -20)]
    [InlineData(0, 180, 180)]
    [InlineData(-30, 400, 70)]
    public void TurnsTheShortWay(float from, float to, float turn)
        => Assert.Equal(turn, new MainCameraController().GetDeltaDegRotTo(from, to), 0.01f);

    [Fact]
    public void LimitsNeverCross()
    {
        MainCameraController camera = new() { minPitch = 100f };
        Assert.Equal(75f, camera.minPitch);
        camera = new() { maxPitch = -95f };
        Assert.Equal(-10f, camera.maxPitch);
        camera = new() { maxFollowDistance = 1f };
        Assert.Equal((2f, 2f), (camera.maxFollowDistance, camera.defaultFollowDistance));
    }

    [Fact]
    public void ForcedPositionLooksAtTheTargetFromItsDistance()
    {
        GameObject target = new("target");
        target.Transform.Position = new(10f, 0f, -5f);
        MainCameraController camera = new() { target = target.Transform, targetYaw = 90f, targetPitch = 30f };
        camera.ForcePosition();
        Vector3 pivot = target.Transform.Position + camera.targetOffset;
        Vector3 expected = pivot + new Vector3(0f, 0.5f, 0.8660254f) * 6f;
        Assert.True(Vector3.Distance(expected, camera.transform.Position) < 0.001f, $"{camera.transform.Position}");
        Assert.True(VectorMath.Angle(pivot - expected, camera.transform.Rotation.Rotate(Axis.Forward)) < 0.1f);
    }

    [Fact]
    public void ZoomIsAsFastNearWallsThatAreNotInTheWay()
    {
        MainCameraController camera = new() { target = new GameObject("target").Transform, defaultFollowDistance = 10f, raycastLayer = 1 };
        camera.ForcePosition();
        camera.defaultFollowDistance = 5f;
        camera.OnLateTick(0.05f, Vector3.Zero);
        Assert.Equal(10f - 5f * 0.3f, camera.distance, 0.001f);
    }
}
