namespace Engine.Collisions;

/// <summary>Ground given by heights; its low corner in x and z stands at the object's place.</summary>
[ForScripts]
public sealed class TerrainCollider : SurfaceCollider
{
    public HeightField? Heights { get; set => Set(ref field, value); }

    private protected override Surface? ReadSurface() => Heights;
}
