using Engine.Assets;
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;
using Tools.Levels;

namespace Client.Tests.Tools;

public sealed class LevelToolsTests : IDisposable
{
    private readonly World _world = new();
    private readonly NullDevice _device = new();

    public LevelToolsTests()
    {
        Graphics.Device = _device;
        new GameObject("eye") { Tag = Camera.MainTag }.AddComponent<Camera>();
        Gizmos.AreShown = true;
    }

    public void Dispose()
    {
        _world.Dispose();
        Graphics.Device = new NullDevice();
    }

    [Theory]
    [InlineData(AreaShape.Box, 0.1f, 12)]
    [InlineData(AreaShape.Circle, 0.1f, 63)]
    [InlineData(AreaShape.Circle, 0f, 62832)] // the smallest step, not an endless loop
    public void AreaIsDrawnAsItsShape(AreaShape shape, float step, int lines)
    {
        GizmosArea area = new GameObject("area").AddComponent<GizmosArea>();
        (area.m_Shape, area.m_Theta, area.m_Radius) = (shape, step, 3f);
        (area.m_Size, area.Transform.LocalScale) = (new(6f), new(2f));
        Vector3[] ends = Draw();
        Assert.Equal(lines, ends.Length / 2);
        Assert.Equal(shape == AreaShape.Circle ? 6f : 3f, ends.Max(end => end.X), 0.001f); // only circles grow with their object
    }

    [Theory, InlineData(1, 0), InlineData(2, 2), InlineData(3, 3)]
    public void PatrolIsDrawnByItsKind(int type, int lines)
    {
        GizmosPatrol patrol = new GameObject("patrol").AddComponent<GizmosPatrol>();
        patrol.SetType(type);
        patrol.SetPosList([Vector3.Zero]);
        Assert.Empty(Draw());
        patrol.SetPosList([Vector3.Zero, Axis.Right, Axis.Forward]);
        Assert.Equal(lines, Draw().Length / 2);
    }

    [Fact]
    public void SelectionLiesOnTheGround()
    {
        SelectorGizmos selector = new GameObject("selector").AddComponent<SelectorGizmos>();
        selector.Transform.Position = Axis.Up * 5f;
        Assert.Empty(Draw());
        selector.SetData([new(0f, 0f), new(4f, 0f), new(0f, 3f)]);
        Vector3 a = default, b = new(4f, 0f, 0f), c = new(0f, 0f, 3f);
        Assert.Equal([a, b, b, c, c, a], Draw());
    }

    [Theory]
    [InlineData(0f, 0f, -167.7778f, -80f)]
    [InlineData(90f, -90f, -90f, 197.7778f)] // a quarter turn clockwise
    public void MapKnowsItsPlaceInTheWorld(float yaw, float rotation, float left, float bottom)
    {
        MinimapMaker maker = AddMaker(new(10f, 50f, 20f), Rotations.FromEuler(60f, yaw, 0f));
        maker.CaculatePositions();
        Assert.Equal(355.5556f, maker.minimapWidth, 0.001f);
        Assert.Equal(200f, maker.minimapHeight);
        Assert.Equal(new(-167.7778f, -80f), maker.startPos, Near);
        Assert.Equal(rotation, maker.minimapRotation, 0.001f);
        Assert.Equal(new(left, bottom), maker.startPosTarget, Near);
    }

    [Fact]
    public void MapIsSavedInBothSizes()
    {
        MinimapMaker maker = AddMaker(Axis.Up * 50f, Rotations.FromEuler(90f, 0f, 0f));
        (maker.targetPixelWidth, maker.targetPixelHeight, maker.textureFilePath) = (32, 18, "Assets/maps/isle.png");
        maker.CreateMinimapTex();
        Assert.Equal((32, 18), SizeOf("isle.png"));
        Assert.Equal((64, 36), SizeOf("isle_1.png"));
        Assert.Same(maker.mRenderTex, maker.MyCamera!.TargetTexture);

        static (int, int) SizeOf(string file) => Texture2D.FromImage(File.ReadAllBytes(Path.Join(AppPaths.Data, "maps", file))) is { } picture ? (picture.Width, picture.Height) : default;
    }

    private static bool Near(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.01f;

    private static MinimapMaker AddMaker(Vector3 position, Quaternion rotation)
    {
        GameObject eye = new("map eye");
        (eye.Transform.Position, eye.Transform.Rotation) = (position, rotation);
        Camera camera = eye.AddComponent<Camera>();
        (camera.IsOrthographic, camera.OrthographicSize) = (true, 100f);
        return eye.AddComponent<MinimapMaker>();
    }

    /// <summary>Runs a frame and gives the ends of all lines in it.</summary>
    private Vector3[] Draw()
    {
        _world.RunFrame(0.02f);
        DrawCommand lines = _device.Drawn.Find(draw => draw.Mesh.Name == "gizmos");
        return lines.Mesh is null ? [] : [.. lines.Mesh.Vertices];
    }
}
