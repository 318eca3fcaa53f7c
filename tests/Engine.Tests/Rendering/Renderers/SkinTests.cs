/*
 * Checks what baking a skinned mesh yields: a pose that can still be read after the object is
 * destroyed, and normals that stay perpendicular to a surface under uneven scale. Both tests get
 * their skin from MakeQuad, whose four corners hang with full weight on one bone, so moving that
 * bone moves the whole mesh.
 */
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;

namespace Engine.Tests.Rendering.Renderers;

public sealed class SkinTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void WhoeverIsDestroyedKeepsHisPoseInTheLastPicture()
    {
        SkinnedMeshRenderer skin = MakeQuad();
        skin.RootBone!.Position = new(0f, 6f, 0f);
        skin.GameObject.Destroy();
        Mesh baked = new();
        skin.BakeMesh(baked);
        Assert.Equal((6f, 6f), (baked.Bounds.Center.Y, skin.Bounds.Center.Y));
    }

    [Theory, InlineData(3f), InlineData(-3f)]
    public void NormalsOfPeopleWhoAreScaledUnevenlyStayAcrossTheirSurface(float width)
    {
        SkinnedMeshRenderer skin = MakeQuad();
        skin.RootBone!.LocalRotation = Quaternion.CreateFromAxisAngle(Axis.Up, 0.7f);
        Mesh baked = new(), expected = new();
        skin.Transform.LocalScale = new(width, 1f, 1f);
        skin.BakeMesh(baked);
        skin.BakeMesh(expected);
        expected.RecalculateNormals();
        // The expected normals are worked out anew from the triangles of the same bake. A width of
        // -3 mirrors the quad and reverses its winding, so the recalculated normal points
        // backwards and the sign, -1, turns it round again.
        Assert.Equal(expected.Normals[0] * MathF.Sign(width), baked.Normals[0], new NearVector(0.001f));
    }

    private static SkinnedMeshRenderer MakeQuad()
    {
        GameObject model = new("model");
        Transform bone = new GameObject("bone").Transform;
        bone.SetParent(model.Transform, keepWorldPlacement: false);
        SkinnedMeshRenderer skin = model.AddComponent<SkinnedMeshRenderer>();
        skin.SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Quad).Copy();
        skin.SharedMesh.BoneWeights = Enumerable.Repeat(new BoneWeight(new(1f, 0f, 0f, 0f), 0, 0), 4).ToArray();
        skin.SharedMesh.BindPoses = [Matrix4x4.Identity];
        (skin.Bones, skin.RootBone) = ([bone], bone);
        return skin;
    }
}
