using Client.Fx.Reflections;
using Engine.Rendering;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.Rendering.Views;

namespace Client.Tests.Fx.Reflections;

public sealed class ReflectionTests : IDisposable
{
    private const float MirrorHeight = 1f;

    private readonly World _world = new();
    private readonly Camera _viewer = new GameObject("viewer").AddComponent<Camera>();

    public ReflectionTests()
    {
        _viewer.Transform.Position = new(0f, 6f, -10f);
        _viewer.Transform.EulerAngles = new(25f, 10f, 0f);
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void TheGroundShowsWhatStandsOnItUpsideDown()
    {
        new GameObject("HostPlayer").Transform.Position = new(3f, MirrorHeight, 2f);
        _viewer.GameObject.AddComponent<ReflectionFx>().clipPlaneOffset = 0f;
        _world.RunFrame(0.02f);
        AssertMirrors(GameObject.Find("viewerReflectionviewer")!.GetComponent<Camera>()!);
    }

    [Fact]
    public void AMirrorShowsItsViewerThePictureAndTidiesUp()
    {
        GameObject surface = new("mirror");
        surface.Transform.Position = new(3f, MirrorHeight, 2f);
        surface.AddComponent<MeshRenderer>().SharedMaterial = new Material(Shader.FromSource("pool", "#pragma property _ReflectionTex texture white\n#pragma pass Color\nvoid main() { }")!);
        MirrorReflection mirror = surface.AddComponent<MirrorReflection>();
        (mirror.main_camera, mirror.m_ClipPlaneOffset) = (_viewer.GameObject, 0f);
        mirror.OnBeforeDrawn();
        Camera mirrored = GameObject.FindAll<Camera>().Single(camera => camera != _viewer);
        AssertMirrors(mirrored);
        Assert.Same(mirrored.TargetTexture, surface.GetComponent<MeshRenderer>()!.SharedMaterial!.GetTexture("_ReflectionTex"));
        Assert.Equal(4, Quality.PixelLightCount);

        mirror.Enabled = false;
        Assert.Equal([_viewer], GameObject.FindAll<Camera>());
    }

    private void AssertMirrors(Camera mirrored)
    {
        Vector3 above = new(1f, MirrorHeight + 2f, 3f), below = above with { Y = MirrorHeight - 2f };
        Vector3 seen = mirrored.WorldToViewportPoint(above), expected = _viewer.WorldToViewportPoint(below);
        Assert.Equal((expected.X, expected.Y), (seen.X, seen.Y), (one, other) => MathF.Abs(one.X - other.X) + MathF.Abs(one.Y - other.Y) < 1e-3f);
        Assert.True(IsCutOff(below));
        Assert.False(IsCutOff(above));

        bool IsCutOff(Vector3 point)
        {
            Vector4 clip = Vector4.Transform(Vector4.Transform(new Vector4(point, 1f), mirrored.WorldToCamera), mirrored.Projection);
            return clip.Z < -clip.W;
        }
    }
}
