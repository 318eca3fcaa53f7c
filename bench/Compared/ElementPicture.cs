using Engine.Rendering.Textures;
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Elements;
using Silk.NET.OpenGL;

namespace Bench.Compared;

internal sealed class ElementPicture(GL gl) : Picture(gl)
{
    private const int Count = 5000;
    private const float Size = 16f;
    private const int TextureSize = 16;

    private readonly RectTransform[] _elements = new RectTransform[Count];
    private readonly Corner[] _corners = new Corner[Count * 4];
    private uint _program, _vertexArray, _cornerBuffer, _stripes;

    public override string Name => "5,000 moving interface elements";

    public override void Build()
    {
        Texture2D texture = new(TextureSize, TextureSize, mipmaps: false); // like sprites
        texture.SetPixels(Stripes());
        texture.Apply();
        GameObject canvas = new("canvas", typeof(Canvas));
        for (int i = 0; i < Count; i++)
        {
            RawImage image = new GameObject("element").AddComponent<RawImage>();
            image.Transform.SetParent(canvas.Transform, keepWorldPlacement: false);
            (image.Texture, image.Color) = (texture, ColorOf(i));
            _elements[i] = image.RectTransform;
            _elements[i].SizeDelta = new(Size);
            _elements[i].AnchorMin = _elements[i].AnchorMax = Vector2.Zero;
        }
        Prepare();
    }

    public override void Move(float time)
    {
        for (int i = 0; i < Count; i++)
            _elements[i].AnchoredPosition = PositionOf(i, time);
    }

    public override unsafe void DrawPlainly(float time, in Matrix4x4 viewProjection)
    {
        for (int i = 0; i < Count; i++)
        {
            Vector2 low = PositionOf(i, time) - new Vector2(Size / 2f), high = low + new Vector2(Size);
            Color32 color = ColorOf(i);
            Span<Corner> corners = _corners.AsSpan(i * 4, 4);
            corners[0] = new(low, new(0f, 0f), color);
            corners[1] = new(new(low.X, high.Y), new(0f, 1f), color);
            corners[2] = new(high, new(1f, 1f), color);
            corners[3] = new(new(high.X, low.Y), new(1f, 0f), color);
        }
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _cornerBuffer);
        Gl.BufferData<Corner>(BufferTargetARB.ArrayBuffer, _corners, BufferUsageARB.StreamDraw);
        Gl.Enable(EnableCap.Blend);
        Gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);
        Gl.Disable(EnableCap.DepthTest);
        Gl.ActiveTexture(TextureUnit.Texture0);
        Gl.BindTexture(TextureTarget.Texture2D, _stripes);
        Use(_program, _vertexArray, Matrix4x4.CreateOrthographicOffCenter(0f, HiddenWindow.Width, 0f, HiddenWindow.Height, -1f, 1f));
        Gl.DrawElements(PrimitiveType.Triangles, Count * 6, DrawElementsType.UnsignedInt, null);
    }

    private static Color32[] Stripes()
        => [.. Enumerable.Range(0, TextureSize * TextureSize).Select(i => i / 2 % 2 == 0 ? Color32.White : new Color32(150, 150, 150))];

    private static Color32 ColorOf(int i) => new((byte)(i * 37), (byte)(i * 59), (byte)(i * 83), 200);

    private static Vector2 PositionOf(int i, float time)
    {
        (float sine, float cosine) = MathF.SinCos(time * 3f + i);
        return new(i % 100 * 12.6f + 15f + sine * 6f, i / 100 * 14f + 15f + cosine * 6f);
    }

    private void Prepare()
    {
        _program = Compile("""
            layout(location = 0) in vec2 Position;
            layout(location = 1) in vec2 TexCoord;
            layout(location = 2) in vec4 Color;
            uniform mat4 ViewProjection;
            out vec2 Uv;
            out vec4 Tint;
            void main()
            {
              gl_Position = ViewProjection * vec4(Position, 0.0, 1.0);
              Uv = TexCoord;
              Tint = Color;
            }
            """,
            TintedTexture);
        _vertexArray = Gl.GenVertexArray();
        Gl.BindVertexArray(_vertexArray);
        _cornerBuffer = Fill<Corner>(BufferTargetARB.ArrayBuffer, _corners);
        Describe(0, 2, 20, 0);
        Describe(1, 2, 20, 8);
        DescribeColor(2, 20, 16);
        FillWithQuads(Count);
        _stripes = Upload(Stripes(), TextureSize, mipmaps: false);
    }

    private readonly record struct Corner(Vector2 Position, Vector2 TexCoord, Color32 Color);
}
