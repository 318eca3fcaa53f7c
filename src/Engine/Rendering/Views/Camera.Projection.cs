namespace Engine.Rendering.Views;

/// <remarks>
/// Matrices are for row vectors: world × <see cref="WorldToCamera"/> × <see cref="Projection"/>. In camera space x runs
/// to the right, y up and z backwards, so what is ahead has a negative z.
/// </remarks>
public sealed partial class Camera
{
    private float? _aspect;
    private Matrix4x4? _worldToCamera, _projection;

    /// <summary>Width by height of the picture; follows the target until it is set.</summary>
    public float Aspect
    {
        get => _aspect ?? (PixelRect is { Width: > 0f, Height: > 0f } rect ? rect.Width / rect.Height : 1f);
        set => _aspect = value;
    }

    /// <summary>The part of the target that it draws to, in pixels from the lower left corner; what reaches beyond the target is cut off.</summary>
    public Rect PixelRect
    {
        get
        {
            Vector2 target = TargetSize;
            return new(Viewport.Min * target, Viewport.Size * target);
        }
        set => Viewport = new(value.Min / TargetSize, value.Size / TargetSize);
    }

    /// <summary>How much of the world the picture shows from bottom to top, so far ahead.</summary>
    [NotForScripts]
    public float VisibleHeight(float distance)
        => IsOrthographic ? OrthographicSize * 2f : 2f * distance * MathF.Tan(FieldOfView / 2f * Scalar.DegreesToRadians);

    /// <summary>How wide something of size 1 is at a distance of 1, in pixels; 0 where a square that faces the camera isn't seen as one.</summary>
    internal float PixelsPerUnit
    {
        get
        {
            Matrix4x4 projection = Projection;
            Vector2 size = PixelRect.Size / 2f;
            float across = projection.M11 * size.X, up = projection.M22 * size.Y;
            return _worldToCamera is null && MathF.Abs(across - up) < up * 0.001f ? up : 0f;
        }
    }

    public int PixelWidth => (int)PixelRect.Width;

    public int PixelHeight => (int)PixelRect.Height;

    /// <summary>Follows the object until it is set; <see cref="ResetWorldToCamera"/> gives it back.</summary>
    public Matrix4x4 WorldToCamera
    {
        get => _worldToCamera ?? Transform.WorldToUnscaled * Matrix4x4.CreateScale(1f, 1f, -1f);
        set => _worldToCamera = value;
    }

    public Matrix4x4 CameraToWorld => Matrix4x4.Invert(WorldToCamera, out Matrix4x4 inverse) ? inverse : Matrix4x4.Identity;

    /// <summary>Follows the settings until it is set; <see cref="ResetProjection"/> gives it back.</summary>
    public Matrix4x4 Projection
    {
        get => _projection ?? (IsOrthographic
            ? Projections.Orthographic(OrthographicSize, Aspect, NearPlane, FarPlane)
            : Projections.Perspective(FieldOfView, Aspect, NearPlane, FarPlane));
        set => _projection = value;
    }

    private Vector2 TargetSize => Graphics.WholeOf(TargetTexture).Size;

    public void ResetWorldToCamera() => _worldToCamera = null;

    public void ResetProjection() => _projection = null;

    /// <summary>The oblique projection whose near plane is any plane, given in camera space.</summary>
    public Matrix4x4 ObliqueProjection(Vector4 plane) => Projections.Oblique(Projection, plane);

    public Vector3 WorldToViewportPoint(Vector3 point)
    {
        Vector3 local = Vector3.Transform(point, WorldToCamera);
        Vector4 clip = Vector4.Transform(new Vector4(local, 1f), Projection);
        float w = clip.W == 0f ? 1e-6f : clip.W;
        return new(clip.X / w * 0.5f + 0.5f, clip.Y / w * 0.5f + 0.5f, -local.Z);
    }

    public Vector3 ViewportToWorldPoint(Vector3 point)
    {
        if (!Matrix4x4.Invert(Projection, out Matrix4x4 inverse))
            return Transform.Position;
        // Any depth will do for the direction; the distance ahead then says how far to go along it.
        Vector4 near = Vector4.Transform(new Vector4(point.X * 2f - 1f, point.Y * 2f - 1f, -1f, 1f), inverse);
        Vector4 far = Vector4.Transform(new Vector4(point.X * 2f - 1f, point.Y * 2f - 1f, 1f, 1f), inverse);
        Vector3 start = near.AsVector3() / near.W, offset = far.AsVector3() / far.W - start;
        Vector3 local = start + offset * ((-point.Z - start.Z) / offset.Z);
        return Vector3.Transform(local, CameraToWorld);
    }

    public Vector3 WorldToScreenPoint(Vector3 point) => ViewportToScreenPoint(WorldToViewportPoint(point));

    public Vector3 ScreenToWorldPoint(Vector3 point) => ViewportToWorldPoint(ScreenToViewportPoint(point));

    public Vector3 ViewportToScreenPoint(Vector3 point)
    {
        Rect rect = PixelRect;
        return new(rect.X + point.X * rect.Width, rect.Y + point.Y * rect.Height, point.Z);
    }

    public Vector3 ScreenToViewportPoint(Vector3 point)
    {
        Rect rect = PixelRect;
        return new((point.X - rect.X) / MathF.Max(rect.Width, 1f), (point.Y - rect.Y) / MathF.Max(rect.Height, 1f), point.Z);
    }

    /// <summary>The line of sight through a point of the screen, from the near plane on.</summary>
    public Ray ScreenPointToRay(Vector3 point) => ViewportPointToRay(ScreenToViewportPoint(point));

    public Ray ViewportPointToRay(Vector3 point)
    {
        Vector3 start = ViewportToWorldPoint(point with { Z = NearPlane });
        return new(start, ViewportToWorldPoint(point with { Z = NearPlane + 1f }) - start);
    }

    /// <summary>The corners of what it sees at a distance ahead, in the world: lower left, upper left, upper right, lower right.</summary>
    public Vector3[] FrustumCorners(float distance) =>
    [
        ViewportToWorldPoint(new(0f, 0f, distance)),
        ViewportToWorldPoint(new(0f, 1f, distance)),
        ViewportToWorldPoint(new(1f, 1f, distance)),
        ViewportToWorldPoint(new(1f, 0f, distance)),
    ];
}
