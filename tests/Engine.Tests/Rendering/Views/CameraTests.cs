/*
 * Checks a camera's conversions between world and screen, its projection with a slanted near
 * plane, and the choice of the main camera. The tests share one camera on an object made along
 * with the world, and each sets it up as it needs.
 */
using Engine.Rendering.Views;

namespace Engine.Tests.Rendering.Views;

public sealed class CameraTests : IDisposable
{
    private readonly World _world = new();
    private readonly Camera _camera = new GameObject("camera").AddComponent<Camera>();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PointsReadBackThroughTheScreen(bool isOrthographic)
    {
        _camera.IsOrthographic = isOrthographic;
        _camera.Viewport = new(0.5f, 0f, 0.5f, 1f);
        _camera.Transform.Position = new(1f, 2f, 3f);
        _camera.Transform.EulerAngles = new(20f, 130f, 0f);
        Vector3 point = _camera.Transform.TransformPoint(new(0.5f, 1f, 10f));
        Vector3 screen = _camera.WorldToScreenPoint(point);
        Assert.Equal(10f, screen.Z, 0.001f);
        // The viewport is the right half, so its centre is at three quarters of the width: 0.75 *
        // 1280 = 960, and 720 / 2 = 360.
        Assert.True(screen.X > 960f && screen.Y > 360f); // right of and above the viewport's centre
        AssertNear(point, _camera.ScreenToWorldPoint(screen));

        Ray ray = _camera.ScreenPointToRay(screen);
        // The cross product vanishes when the point lies on the line of the ray.
        Assert.Equal(0f, Vector3.Cross(ray.Direction, point - ray.Origin).Length(), 0.01f);
    }

    [Fact]
    public void ObliqueProjectionOnTheNearPlaneChangesNothing()
    {
        // The view looks along -Z, so the plane -z - near = 0 is the near plane itself and the
        // depth terms must come out as before.
        Matrix4x4 plain = _camera.Projection, oblique = _camera.ObliqueProjection(new(0f, 0f, -1f, -_camera.NearPlane));
        Assert.Equal(plain.M33, oblique.M33, 0.001f);
        Assert.Equal(plain.M43, oblique.M43, 0.001f);
        Assert.Equal(0f, oblique.M13, 0.001f);
    }

    [Fact]
    public void MainCameraIsTheTaggedOneThatIsOn()
    {
        // The camera is on but has no tag yet, and that alone must not make it the main one.
        Assert.Null(Camera.Main);
        _camera.GameObject.Tag = Camera.MainTag;
        Assert.Same(_camera, Camera.Main);
        _camera.Enabled = false;
        Assert.Null(Camera.Main);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) => Assert.True((expected - actual).Length() < 0.01f, $"{actual}");
}
