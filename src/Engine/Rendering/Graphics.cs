using Engine.Device;
using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Engine.Rendering;

/// <summary>Drawing outside of renderers: pictures into pictures, meshes for one frame, quads at once.</summary>
[ForScripts]
public static class Graphics
{
    private static readonly int MainTextureId = Material.MainTextureId;
    private static readonly Mesh Quad = new() { Name = "immediate quad" };
    private static readonly PropertySet Source = new();
    private static readonly Vector3[] Corners = [default, new(0f, 1f, 0f), new(1f, 1f, 0f), new(1f, 0f, 0f)];

    /// <summary>Draws everything. The program sets it once it has a window; until then nothing is drawn.</summary>
    public static IGraphicsDevice Device { get; set; } = new NullDevice();

    /// <inheritdoc cref="IGraphicsDevice.CompilesAside"/>
    public static bool CompilesAside
    {
        get => World.Current.System<RenderSystem>().CompilesAside;
        set => World.Current.System<RenderSystem>().CompilesAside = value;
    }

    /// <inheritdoc cref="IGraphicsDevice.CompiledShare"/>
    public static float CompiledShare => Device.CompiledShare;

    public static bool IsCompiling => CompiledShare < 1f;

    /// <inheritdoc cref="IGraphicsDevice.IsBehind"/>
    public static bool IsBehind => Device.IsBehind;

    /// <inheritdoc cref="Shader.IsPreparing"/>
    public static bool IsPreparing => Shader.IsPreparing;

    /// <summary>Has the next frame show also what other cores still compile, even if that halts the game: for pictures that are kept.</summary>
    [NotForScripts]
    public static void LeaveNothingOut() => World.Current.System<RenderSystem>().NextIsWhole = true;

    /// <summary>Draws a mesh in this frame only.</summary>
    /// <param name="camera">None: for all cameras that see the layer.</param>
    public static void Draw(Mesh mesh, Matrix4x4 matrix, Material material, int layer = Layers.Default, Camera? camera = null, int part = 0)
        => DrawInstanced(mesh, part, material, [matrix], layer, camera);

    /// <summary>Draws a mesh many times in this frame only, with as few calls to the device as it allows.</summary>
    public static void DrawInstanced(
        Mesh mesh, int part, Material material, ReadOnlySpan<Matrix4x4> matrices, int layer = Layers.Default, Camera? camera = null)
        => World.Current.System<RenderSystem>().AddForFrame(mesh, part, material, matrices, layer, camera);

    /// <summary>Blits a picture, scaled to the target. None: the screen.</summary>
    public static void Copy(Texture source, RenderTexture? target) => Copy(source, target, BuiltInMaterials.Copy);

    /// <summary>Blits a picture through a material, which gets it as "_MainTex". Both pictures may be the same.</summary>
    /// <param name="pass">-1: all passes, one after the other.</param>
    public static void Copy(Texture source, RenderTexture? target, Material material, int pass = -1)
    {
        RenderTexture? copy = null;
        if (source == target)
        {
            copy = RenderTexture.GetTemporary(source.Width, source.Height, 0, target.Format);
            Copy(source, copy);
            source = copy;
        }
        Draw(source, target, WholeOf(target), material, pass);
        RenderTexture.ReleaseTemporary(copy);
    }

    /// <summary>Copies the screen as it is now.</summary>
    public static void CopyScreen(RenderTexture target)
    {
        target.PictureVersion++;
        Device.Copy(null, WholeOf(null), target, WholeOf(target));
    }

    /// <summary>Draws a quad into <see cref="RenderTexture.Active"/> at once. Its lower left corner is 0, 0, the upper right one 1, 1.</summary>
    /// <param name="corners">Lower left, upper left, upper right, lower right; the shader may read z as it likes.</param>
    public static void DrawQuad(Material material, int pass, params ReadOnlySpan<Vector3> corners)
    {
        SetTarget(RenderTexture.Active, Camera.Current is { } camera && camera.TargetTexture == RenderTexture.Active ? camera.PixelRect : WholeOf(RenderTexture.Active));
        DrawQuad(material, pass, corners, overrides: null);
    }

    internal static Rect WholeOf(RenderTexture? target)
        => target is null ? new(0f, 0f, Device.Width, Device.Height) : new(0f, 0f, target.Width, target.Height);

    /// <summary>Puts a finished picture into a part of a target.</summary>
    internal static void Place(RenderTexture picture, RenderTexture? target, Rect area) => Draw(picture, target, area, BuiltInMaterials.Copy, pass: 0);

    /// <summary>Draws a picture into a part of a target through a material.</summary>
    internal static void Draw(Texture source, RenderTexture? target, Rect area, Material material, int pass)
    {
        SetTarget(target, area);
        Source.SetTexture(MainTextureId, source);
        DrawQuad(material, pass, Corners, Source);
        Source.SetTexture(MainTextureId, null);
    }

    /// <summary>Lays a pass that blends over a part of a target.</summary>
    internal static void DrawOver(RenderTexture? target, Rect area, Material material, int pass)
    {
        SetTarget(target, area);
        DrawQuad(material, pass, Corners, overrides: null);
    }

    internal static void SetTarget(RenderTexture? target, Rect area)
    {
        if (target is not null)
            target.PictureVersion++;
        else if (GameWindow.Current is { HasPicture: true } window)
            window.Present();
        Device.SetTarget(target, area);
    }

    private static void DrawQuad(Material material, int pass, ReadOnlySpan<Vector3> corners, PropertySet? overrides)
    {
        Quad.Vertices = corners;
        Quad.TexCoords = [Vector2.Zero, new(0f, 1f), Vector2.One, new(1f, 0f)];
        if (Quad.Triangles.IsEmpty)
            Quad.Triangles = [0, 1, 2, 2, 3, 0];
        for (int i = pass < 0 ? 0 : pass; i < (pass < 0 ? material.PassCount : pass + 1); i++)
        {
            Device.Draw(new()
            {
                Mesh = Quad,
                Material = material,
                Shader = material.Shader,
                Pass = i,
                Keywords = material.KeywordBitsWith(overrides),
                Overrides = overrides,
                InstanceCount = 1,
                LightmapIndex = -1,
            });
        }
    }
}
