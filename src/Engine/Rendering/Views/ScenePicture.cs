using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Engine.Rendering.Views;

/// <summary>Stands in for a camera's target while it draws what its image effects need and the target can't keep.</summary>
/// <remarks>These are values above 1, since the screen has a byte a channel, and the depth, which would otherwise need a drawing of its own.</remarks>
internal readonly struct ScenePicture
{
    /// <summary>Begins one if the camera has effects that would see the difference.</summary>
    public ScenePicture(Camera camera, Shader? replacement)
    {
        int samples = camera.TargetTexture?.Samples ?? Quality.AntiAliasing;
        bool keepsDepth = camera.HasDepthTexture && samples == 1 && replacement is null && camera.Clear != CameraClear.Nothing && !camera.HasCommandBuffers;
        if (!(camera.AllowsHdr || keepsDepth) || !ImageEffects.HasAny(camera))
            return;
        Rect whole = camera.PixelRect;
        Area = Rect.FromMinMax(Round(whole.Min + camera.Shown.Min * whole.Size), Round(whole.Min + camera.Shown.Max * whole.Size));
        RenderTexture? target = camera.TargetTexture;
        (int width, int height) = (Math.Max((int)Area.Width, 1), Math.Max((int)Area.Height, 1));
        RenderTextureFormat format = camera.AllowsHdr || target is { Format: RenderTextureFormat.ARGBHalf } ? RenderTextureFormat.ARGBHalf : RenderTextureFormat.Default;
        Texture = World.Current.System<RenderTexturePool>().Take(width, height, 24, format, samples, keepsDepth);
        if (camera.Clear is CameraClear.Depth or CameraClear.Nothing) // it draws over what is there
        {
            Rect seen = Area.Intersect(Graphics.WholeOf(target));
            RenderTexture behind = RenderTexture.GetTemporary(width, height);
            Graphics.Device.Copy(target, seen, behind, new(seen.Min - Area.Min, seen.Size));
            Graphics.Place(behind, Texture, Graphics.WholeOf(Texture));
            RenderTexture.ReleaseTemporary(behind);
        }
    }

    /// <summary>None: the camera draws into its own target.</summary>
    public RenderTexture? Texture { get; }

    /// <summary>Where the finished picture belongs, in pixels of the camera's target.</summary>
    public Rect Area { get; }

    public void End() => RenderTexture.ReleaseTemporary(Texture);

    private static Vector2 Round(Vector2 point) => new(MathF.Round(point.X), MathF.Round(point.Y));
}
