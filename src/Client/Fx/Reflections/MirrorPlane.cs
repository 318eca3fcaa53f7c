using Engine.Rendering.Views;

namespace Client.Fx.Reflections;

/// <summary>A plane in which cameras see the scene mirrored.</summary>
internal readonly struct MirrorPlane
{
    private readonly Vector3 _point, _normal;
    private readonly Matrix4x4 _reflection;

    /// <param name="normal">Points to the side that is seen; of length 1.</param>
    /// <param name="offset">How far the plane is moved along its normal.</param>
    public MirrorPlane(Vector3 point, Vector3 normal, float offset)
    {
        (_point, _normal) = (point + normal * offset, normal);
        _reflection = Matrix4x4.CreateReflection(new Plane(normal, -Vector3.Dot(normal, _point)));
    }

    /// <summary>Lets a camera see what another one sees in the mirror, and nothing of what lies behind it.</summary>
    public void Aim(Camera mirrored, Camera source)
    {
        mirrored.Transform.Position = Vector3.Transform(source.Transform.Position, _reflection);
        mirrored.WorldToCamera = _reflection * source.WorldToCamera;
        Vector3 point = Vector3.Transform(_point, mirrored.WorldToCamera);
        Vector3 normal = Vector3.Normalize(Vector3.TransformNormal(_normal, mirrored.WorldToCamera));
        mirrored.Projection = source.ObliqueProjection(new(normal, -Vector3.Dot(point, normal)));
    }
}
