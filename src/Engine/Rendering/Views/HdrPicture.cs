using Engine.Rendering.Textures;

namespace Engine.Rendering.Views;

/// <summary>Stands in for a camera's target while it draws values above 1 for its image effects: the screen has a byte a channel.</summary>
internal readonly struct HdrPicture
{
    private readonly RenderTexture? _picture; // none: the camera draws into its own target
    private readonly RenderTexture? _target;
    private readonly Rect _viewport, _area;

    /// <summary>Begins one if the camera allows that and has effects that would see the difference.</summary>
    public HdrPicture(Camera camera)
    {
        if (!camera.AllowsHdr || !ImageEffects.HasAny(camera))
            return;
        Rect area = camera.PixelRect;
        _area = Rect.FromMinMax(Round(area.Min), Round(area.Max));
        (_target, _viewport) = (camera.TargetTexture, camera.Viewport);
        (int width, int height) = (Math.Max((int)_area.Width, 1), Math.Max((int)_area.Height, 1));
        _picture = RenderTexture.GetTemporary(width, height, 24, RenderTextureFormat.ARGBHalf, _target?.Samples ?? Quality.AntiAliasing);
        if (camera.Clear is CameraClear.Depth or CameraClear.Nothing) // it draws over what is there
        {
            Rect seen = _area.Intersect(Graphics.WholeOf(_target));
            RenderTexture behind = RenderTexture.GetTemporary(width, height);
            Graphics.Device.Copy(_target, seen, behind, new(seen.Min - _area.Min, seen.Size));
            Graphics.Place(behind, _picture, Graphics.WholeOf(_picture));
            RenderTexture.ReleaseTemporary(behind);
        }
        (camera.TargetTexture, camera.Viewport) = (_picture, new(0f, 0f, 1f, 1f));
    }

    /// <summary>Puts the finished picture where it belongs.</summary>
    public void End(Camera camera)
    {
        if (_picture is null)
            return;
        (camera.TargetTexture, camera.Viewport) = (_target, _viewport);
        Graphics.Place(_picture, _target, _area);
        RenderTexture.ReleaseTemporary(_picture);
    }

    private static Vector2 Round(Vector2 point) => new(MathF.Round(point.X), MathF.Round(point.Y));
}
