using Engine.Particles;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Silk.NET.OpenGL;
using Shader = Engine.Rendering.Materials.Shader;

namespace Bench.Compared;

/// <summary>A fountain of soft dots that shrink and fade.</summary>
internal sealed class SparkPicture(GL gl) : Picture(gl)
{
    private const int Count = 20_000;
    private const int DotSize = 32;
    private const float Height = 13f, Lifetime = 1.2f, Speed = 7f, Size = 0.3f;

    private readonly Spark[] _sparks = new Spark[Count];
    private readonly Corner[] _corners = new Corner[Count * 4];
    private readonly Random _random = new(1);
    private uint _program, _vertexArray, _cornerBuffer, _dot;
    private float _last;

    public override string Name => "20,000 particles";

    public override void Build()
    {
        Color32[] pixels = [.. Enumerable.Range(0, DotSize * DotSize).Select(i => new Color32(255, 255, 255, AlphaAt(i % DotSize, i / DotSize)))];
        Texture2D texture = new(DotSize, DotSize);
        texture.SetPixels(pixels);
        texture.Apply();
        ParticleSystem system = new GameObject("fountain").AddComponent<ParticleSystem>();
        system.Transform.EulerAngles = new(-90f, 0f, 0f);
        system.Transform.Position = new(0f, -Height / 2f, 14f);
        system.MaxParticles = Count;
        system.Rate = Count / Lifetime;
        system.Lifetime = new(Lifetime, Lifetime);
        system.Speed = new(Speed, Speed * 2f);
        system.Size = new(Size, Size);
        system.Gravity = 1f;
        system.Shape = new() { Kind = EmitterKind.Box, Size = new(22f, 8f, 0f) };
        system.SizeOverLife = AnimationCurve.Linear(0f, 1f, 1f, 0.3f);
        system.ColorOverLife = [new() { Time = 0f, Color = Color.White }, new() { Time = 1f, Color = Color.Clear }];
        system.GetComponent<ParticleRenderer>()!.SharedMaterial = new(Shader.Find("Particles/AlphaBlended")!) { MainTexture = texture };
        system.Simulate(Lifetime * 2f);
        system.Play();
        Prepare(pixels);
    }

    public override void Move(float time) { }

    public override unsafe void DrawPlainly(float time, in Matrix4x4 viewProjection)
    {
        float seconds = time - _last;
        _last = time;
        for (int i = 0; i < Count; i++)
        {
            ref Spark spark = ref _sparks[i];
            spark.Age += seconds;
            if (spark.Age >= Lifetime)
                spark = Begin(spark.Age % Lifetime);
            spark.Velocity.Y -= 9.81f * seconds;
            spark.Position += spark.Velocity * seconds;
            float life = spark.Age / Lifetime, half = Size / 2f * (1f - 0.7f * life);
            byte shade = (byte)(255f * (1f - life));
            Color32 color = new(shade, shade, shade, shade);
            Span<Corner> corners = _corners.AsSpan(i * 4, 4);
            corners[0] = new(spark.Position + new Vector3(-half, -half, 0f), color);
            corners[1] = new(spark.Position + new Vector3(-half, half, 0f), color);
            corners[2] = new(spark.Position + new Vector3(half, half, 0f), color);
            corners[3] = new(spark.Position + new Vector3(half, -half, 0f), color);
        }
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _cornerBuffer);
        Gl.BufferData<Corner>(BufferTargetARB.ArrayBuffer, _corners, BufferUsageARB.StreamDraw);
        Gl.Enable(EnableCap.Blend);
        Gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);
        Gl.DepthMask(false);
        Gl.ActiveTexture(TextureUnit.Texture0);
        Gl.BindTexture(TextureTarget.Texture2D, _dot);
        Use(_program, _vertexArray, viewProjection);
        Gl.DrawElements(PrimitiveType.Triangles, Count * 6, DrawElementsType.UnsignedInt, null);
    }

    private static byte AlphaAt(int x, int y)
        => (byte)(255f * Scalar.Clamp01(1f - new Vector2(x - DotSize / 2f + 0.5f, y - DotSize / 2f + 0.5f).Length() / (DotSize / 2f)));

    private Spark Begin(float age) => new()
    {
        Position = new(_random.NextSingle() * 22f - 11f, -Height / 2f, 10f + _random.NextSingle() * 8f),
        Velocity = new(0f, Speed * (1f + _random.NextSingle()), 0f),
        Age = age,
    };

    private void Prepare(Color32[] pixels)
    {
        for (int i = 0; i < Count; i++)
        {
            float age = _random.NextSingle() * Lifetime;
            _sparks[i] = Begin(age);
            _sparks[i].Position.Y += (_sparks[i].Velocity.Y - 9.81f * age / 2f) * age;
            _sparks[i].Velocity.Y -= 9.81f * age;
        }
        _program = Compile("""
            layout(location = 0) in vec3 Position;
            layout(location = 1) in vec4 Color;
            uniform mat4 ViewProjection;
            out vec2 Uv;
            out vec4 Tint;
            void main()
            {
              gl_Position = ViewProjection * vec4(Position, 1.0);
              Uv = vec2((gl_VertexID & 2) != 0, ((gl_VertexID + 1) & 2) != 0);
              Tint = Color;
            }
            """,
            TintedTexture);
        _vertexArray = Gl.GenVertexArray();
        Gl.BindVertexArray(_vertexArray);
        _cornerBuffer = Fill<Corner>(BufferTargetARB.ArrayBuffer, _corners);
        Describe(0, 3, 16, 0);
        DescribeColor(1, 16, 12);
        FillWithQuads(Count);
        _dot = Upload(pixels, DotSize, mipmaps: true);
    }

    private struct Spark
    {
        public Vector3 Position, Velocity;
        public float Age;
    }

    private readonly record struct Corner(Vector3 Position, Color32 Color);
}
