using Client.Worlds.Water;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.Rendering.Views;

namespace Client.Tests.Worlds.Water;

public sealed class OceanTests : IDisposable
{
    private readonly World _world = new();
    private readonly Ocean _ocean = new GameObject("sea", typeof(MeshFilter), typeof(MeshRenderer)).AddComponent<Ocean>();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void WavesStayBetweenTheirLimitsAndMove()
    {
        _ocean.Transform.Position = new(0f, 5f, 0f);
        _world.RunFrame(0.1f);
        float[] before = Heights();
        _world.RunFrame(0.5f);
        Assert.All(before, height => Assert.InRange(height, 5f, 7.5f));
        Assert.True(before.Max() - before.Min() > 1.5f);
        Assert.NotEqual(before, Heights());
        _ocean.WaveScale0 = _ocean.WaveScale1 = -1f;
        _world.RunFrame(0.1f);
        Assert.All(Heights(), height => Assert.Equal(5f, height));

        float[] Heights() => [.. Enumerable.Range(0, 200).Select(i => _ocean.GetHeightAt(new(i * 0.7f, 99f, i * 0.3f)))];
    }

    [Fact]
    public void WavesRollOnAfterDays()
    {
        (_ocean.waveScales, _ocean.waveSpeeds) = (Vector4.UnitX, Vector4.UnitX);
        _world.RunFrame(0.1f);
        _world.RunFrame(1_000_000f);
        float ahead = _ocean.GetHeightAt(Vector3.UnitX);
        for (int i = 0; i < 64; i++)
            _world.RunFrame(1f / 64f);
        Assert.Equal(ahead, _ocean.GetHeightAt(Vector3.Zero), 0.01f);
    }

    [Fact]
    public void GridHasTheAskedSizeAndNoLengthIsZero()
    {
        _world.RunFrame(0.1f);
        Assert.Equal((200 * 150, 199 * 149 * 6), Size());
        _ocean.ScreenSpaceMeshResolutionX = -3;
        Assert.Equal((150, 0), Size());
        _ocean.meshResolutionY = int.MinValue; // as a file may say
        _ocean.ScreenSpaceMeshResolutionX = int.MaxValue;
        Assert.Equal((2000, 0), Size());
        _ocean.WaveLength2 = -5f;
        Assert.True(_ocean.WaveLength2 > 0f);

        (int, int) Size()
        {
            var mesh = _ocean.GetComponent<MeshFilter>()!.SharedMesh!;
            return (mesh.VertexCount, mesh.Triangles.Length);
        }
    }

    [Theory]
    [InlineData(6f, 12f)]
    [InlineData(40f, 60f)]
    [InlineData(1f, 0f)]
    public void GridCoversAllWaterThatTheCameraSees(float height, float pitch)
    {
        _ocean.waveScales = new(0.2f, 0.2f, 0f, 0f);
        Camera camera = new GameObject("camera") { Tag = Camera.MainTag }.AddComponent<Camera>();
        camera.Transform.Position = new(30f, height, -20f);
        camera.Transform.Rotation = Rotations.FromEuler(new(pitch, 35f, 0f));
        _world.RunFrame(0.1f);
        _world.RunFrame(0.1f);

        Matrix4x4 toWorld = Shader.GetGlobalMatrix("ot_InvView");
        Vector3[] corners = [.. Enumerable.Range(0, 4).Select(i => Vector3.Transform(Shader.GetGlobalVector($"ot_ViewCorner{i}").AsVector3(), toWorld))];
        Assert.All(corners, corner => Assert.Equal(0f, corner.Y, 0.5f));
        foreach (Vector2 point in new Vector2[] { new(0f, 0f), new(1f, 0f), new(0.5f, 0.2f), new(0f, 0.4f), new(1f, 0.4f) })
        {
            Ray ray = camera.ViewportPointToRay(new(point, 0f));
            Vector3 water = ray.Origin - ray.Direction * (ray.Origin.Y / ray.Direction.Y);
            if (ray.Direction.Y < 0f && Vector3.Distance(water, ray.Origin) < 900f)
                Assert.True(IsWithin(corners, water), $"{point} shows {water}, outside {string.Join(" ", corners)}");
        }
    }

    [Fact]
    public void PeopleWadeOnlyWhereTheSeaIsInThePicture()
    {
        Camera camera = new GameObject("camera").AddComponent<Camera>();
        camera.CullingMask = ~Layers.MaskOf(_ocean.GameObject.Layer); // as for a figure in a panel
        Assert.Equal(0f, IsSeen());
        camera.CullingMask = Layers.All;
        Assert.Equal(1f, IsSeen());
        _ocean.Enabled = false;
        Assert.Equal(0f, IsSeen());

        float IsSeen()
        {
            _world.RunFrame(0.1f);
            return Shader.GetGlobalVector("ot_IsSeen").X;
        }
    }

    private static bool IsWithin(Vector3[] corners, Vector3 point)
    {
        float[] sides = [.. Enumerable.Range(0, 4).Select(i => Side(corners[i], corners[(i + 1) % 4]))];
        return sides.All(side => side >= -0.1f) || sides.All(side => side <= 0.1f);

        float Side(Vector3 from, Vector3 to)
        {
            Vector3 edge = (to - from).Normalized(), offset = point - from;
            return edge.X * offset.Z - edge.Z * offset.X;
        }
    }
}
