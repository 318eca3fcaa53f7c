namespace Engine.Collisions;

/// <summary>Where a ray met a collider. After a miss everything is empty.</summary>
[ForScripts]
public struct RayHit
{
    /// <summary>The point of the surface, in the world.</summary>
    public Vector3 Point { get; internal set; }

    /// <summary>Away from the surface, with length 1.</summary>
    public Vector3 Normal { get; internal set; }

    /// <summary>How far the ray, or the sphere, had gone by then.</summary>
    public float Distance { get; internal set; }

    public Collider? Collider { get; internal set; }

    /// <summary>The texture coordinates; only for meshes and terrain.</summary>
    public Vector2 TextureCoordinate { get; internal set; }

    /// <summary>The object of the collider that was hit.</summary>
    public readonly GameObject? GameObject => Collider?.GameObject;

    public readonly Transform? Transform => Collider?.Transform;
}
