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
        GameObject model = new("model");
        Transform bone = new GameObject("bone").Transform;
        bone.SetParent(model.Transform, keepWorldPlacement: false);
        bone.Position = new(0f, 6f, 0f);
        SkinnedMeshRenderer skin = model.AddComponent<SkinnedMeshRenderer>();
        skin.SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Quad).Copy();
        skin.SharedMesh.BoneWeights = Enumerable.Repeat(new BoneWeight(new(1f, 0f, 0f, 0f), 0, 0), 4).ToArray();
        skin.SharedMesh.BindPoses = [Matrix4x4.Identity];
        (skin.Bones, skin.RootBone) = ([bone], bone);

        model.Destroy();
        Mesh baked = new();
        skin.BakeMesh(baked);
        Assert.Equal((6f, 6f), (baked.Bounds.Center.Y, skin.Bounds.Center.Y));
    }
}
