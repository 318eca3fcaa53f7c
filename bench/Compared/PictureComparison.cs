using Engine.Device;
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.Rendering.Lighting;
using Engine.Rendering.Views;
using Silk.NET.OpenGL;

namespace Bench.Compared;

/// <summary>What scene objects cost beyond the OpenGL calls that their picture takes in any case.</summary>
public sealed class PictureComparison : Measurement
{
    private const int Width = HiddenWindow.Width, Height = HiddenWindow.Height;
    private const int FramesAtOnce = 5;
    private const float FrameTime = 1f / 60f;

    private static readonly Color Background = new(0.2f, 0.3f, 0.4f);

    public override void Run(Report report)
    {
        using SampleArt art = new();
        using HiddenWindow window = new();
        using GL gl = GL.GetApi(GameWindow.GetProcAddress);
        foreach (Picture picture in (Picture[])[new BoxPicture(gl), new PeoplePicture(gl), new SparkPicture(gl), new ElementPicture(gl)])
            Compare(report, window, gl, picture);
    }

    private static void Compare(Report report, HiddenWindow window, GL gl, Picture picture)
    {
        using World world = new();
        Camera camera = new GameObject("camera").AddComponent<Camera>();
        (camera.Clear, camera.BackgroundColor) = (CameraClear.Color, Background);
        Light sun = new GameObject("sun").AddComponent<Light>();
        sun.Transform.Forward = -Picture.SunDirection;
        sun.CastsShadows = false;
        picture.Build();
        float oursTime = 0f, plainTime = 0f;

        DrawOurs();
        Color32[] ours = Read();
        DrawPlainly();
        Color32[] plain = Read();
        if (DifferenceOf(ours, plain) is > 3f and var difference)
            throw new InvalidOperationException($"{picture.Name}: the pictures differ by {difference} of 255");

        report.Compare($"{picture.Name}, against plain OpenGL", 1, () => Repeat(DrawOurs), () => Repeat(DrawPlainly));

        void DrawOurs()
        {
            picture.Move(oursTime += FrameTime);
            world.RunFrame(FrameTime);
        }

        void DrawPlainly()
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
            gl.Viewport(0, 0, Width, Height);
            gl.Scissor(0, 0, Width, Height);
            gl.Disable(EnableCap.Blend);
            gl.Enable(EnableCap.DepthTest);
            gl.DepthFunc(DepthFunction.Lequal);
            gl.DepthMask(true);
            gl.ColorMask(true, true, true, true);
            gl.ClearColor(Background.R, Background.G, Background.B, 1f);
            gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit); // together it is quicker
            picture.DrawPlainly(plainTime += FrameTime, camera.WorldToCamera * camera.Projection);
        }

        void Repeat(Action draw)
        {
            for (int i = 0; i < FramesAtOnce; i++)
            {
                draw();
                window.Present();
            }
            gl.Finish();
        }
    }

    private static Color32[] Read()
    {
        var pixels = new Color32[Width * Height];
        Graphics.Device.Read(null, 0, 0, Width, Height, pixels);
        return pixels;
    }

    /// <summary>The average of a channel, in squares, since no two clouds of sparks are the same.</summary>
    private static float DifferenceOf(Color32[] first, Color32[] second)
    {
        const int Square = 80;
        var sums = new Vector3[Width / Square * (Height / Square)];
        for (int i = 0; i < first.Length; i++)
        {
            int square = i / Width / Square * (Width / Square) + i % Width / Square;
            sums[square] += new Vector3(first[i].R - second[i].R, first[i].G - second[i].G, first[i].B - second[i].B);
        }
        return sums.Average(sum => Vector3.Dot(Vector3.Abs(sum), Vector3.One)) / (3 * Square * Square);
    }
}
