using Engine.Rendering.Drawing;
using Engine.Rendering.Meshes;
using Engine.Scene.Saving;

namespace Engine.Rendering.Renderers;

/// <summary>Draws a mesh that is skinned to bones.</summary>
[ForScripts]
public sealed class SkinnedMeshRenderer : Renderer
{
    private Matrix4x4[] _matrices = [];

    [Saved]
    public Mesh? SharedMesh { get; set; }

    /// <summary>In the order of the mesh's bind poses.</summary>
    [Saved]
    public Transform?[] Bones { get; set; } = [];

    /// <summary>The bone that <see cref="LocalBounds"/> moves with; none: this object.</summary>
    [Saved]
    public Transform? RootBone { get; set; }

    /// <summary>The box that the mesh stays within in every pose, relative to the root bone; empty: the mesh's own box.</summary>
    [Saved]
    public Bounds LocalBounds { get; set; }

    public override Bounds Bounds
    {
        get
        {
            Bounds local = LocalBounds.Extents == Vector3.Zero && SharedMesh.Exists() ? SharedMesh.Bounds : LocalBounds;
            return local.Transform(Root.LocalToWorld);
        }
    }

    /// <remarks>Bones that are destroyed in this frame still count: whoever goes is seen once more, in his last pose.</remarks>
    private Transform Root => RootBone is { IsGone: false } root ? root : Transform;

    protected internal override void Draw(DrawList list)
    {
        if (!SharedMesh.Exists())
            return;
        int? bones = SharedMesh.BindPoses.Length > 0 ? list.AddBones(FindBoneMatrices()) : null;
        Vector3 center = Bounds.Center;
        Mesh mesh = list.LodOf(SharedMesh, Root.LocalToWorld, center);
        for (int part = 0; part < mesh.SubMeshCount; part++)
        {
            if (MaterialOf(part) is { } material)
            {
                list.Add(new()
                {
                    Mesh = mesh,
                    Part = part,
                    Material = material,
                    Matrix = Transform.LocalToWorld,
                    SortingOrder = SortingOrder,
                    SortPoint = center,
                    FirstBone = bones,
                    Renderer = this,
                });
            }
        }
    }

    /// <summary>Bakes the mesh in its present pose into a plain mesh, relative to this object without its scale.</summary>
    public void BakeMesh(Mesh target)
    {
        if (!SharedMesh.Exists())
        {
            target.Clear();
            return;
        }
        Skinning.Bake(SharedMesh, FindBoneMatrices(), Transform.LocalToWorld, Transform.WorldToUnscaled, target);
    }

    /// <summary>For each bone the matrix from the mesh at rest into the world; valid until the next call.</summary>
    private Matrix4x4[] FindBoneMatrices()
    {
        Matrix4x4[] bindPoses = SharedMesh!.BindPoses;
        if (_matrices.Length != bindPoses.Length)
            _matrices = new Matrix4x4[bindPoses.Length];
        for (int i = 0; i < _matrices.Length; i++)
        {
            Transform bone = i < Bones.Length && Bones[i] is { IsGone: false } found ? found : Transform;
            _matrices[i] = bindPoses[i] * bone.LocalToWorld;
        }
        return _matrices;
    }
}
