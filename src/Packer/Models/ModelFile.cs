using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Rendering.Meshes;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using Mesh = Engine.Rendering.Meshes.Mesh;

namespace Packer.Models;

/// <summary>Writes a model with bones as a binary glTF file, as modelling programs do.</summary>
/// <remarks>The format has x to the left where the engine has it to the right, so everything is mirrored on the way out.</remarks>
internal sealed class ModelFile
{
    private readonly ModelRoot _root = ModelRoot.CreateModel();
    private readonly SharpGLTF.Schema2.Scene _scene;

    public ModelFile() => _scene = _root.UseScene("model");

    /// <summary>Adds a bone or another point; its place is relative to its parent.</summary>
    public Node Add(string name, Vector3 position, Node? parent = null)
    {
        Node node = parent is null ? _scene.CreateNode(name) : parent.CreateNode(name);
        node.LocalTransform = Matrix4x4.CreateTranslation(Turn(position));
        return node;
    }

    /// <param name="name">The name of its object and of its material.</param>
    /// <param name="mesh">Placed in the model.</param>
    /// <param name="bones">In the order in which the mesh counts them.</param>
    public void AddSkin(string name, Mesh mesh, params Node[] bones)
    {
        MeshPrimitive part = _root.CreateMesh(name).CreatePrimitive();
        Add(part, "POSITION", DimensionType.VEC3, Array.ConvertAll(mesh.Vertices.ToArray(), Turn));
        Add(part, "NORMAL", DimensionType.VEC3, Array.ConvertAll(mesh.Normals.ToArray(), Turn));
        if (!mesh.Colors.IsEmpty)
            Add(part, "COLOR_0", DimensionType.VEC4, mesh.Colors, EncodingType.UNSIGNED_BYTE, isNormalized: true);
        if (!mesh.TexCoords.IsEmpty)
            Add(part, "TEXCOORD_0", DimensionType.VEC2, Array.ConvertAll(mesh.TexCoords.ToArray(), point => new Vector2(point.X, 1f - point.Y)));
        BoneWeight[] weights = mesh.BoneWeights.ToArray();
        Add(part, "WEIGHTS_0", DimensionType.VEC4, Array.ConvertAll(weights, weight => weight.Weights));
        byte[] joints = [.. weights.SelectMany(weight => (byte[])[weight.Bone0, weight.Bone1, weight.Bone2, weight.Bone3])];
        Add(part, "JOINTS_0", DimensionType.VEC4, joints, EncodingType.UNSIGNED_BYTE, count: weights.Length);

        int[] triangles = mesh.Triangles.ToArray();
        for (int i = 0; i < triangles.Length; i += 3)
            (triangles[i + 1], triangles[i + 2]) = (triangles[i + 2], triangles[i + 1]);
        Accessor indices = _root.CreateAccessor();
        indices.SetIndexData(_root.UseBufferView(MemoryMarshal.AsBytes<int>(triangles).ToArray()), 0, triangles.Length, IndexEncodingType.UNSIGNED_INT);
        part.SetIndexAccessor(indices);
        part.Material = _root.CreateMaterial(name);

        Node node = Add(name, Vector3.Zero);
        node.Mesh = part.LogicalParent;
        node.Skin = _root.CreateSkin(name);
        node.Skin.BindJoints(Matrix4x4.Identity, bones);
    }

    public byte[] ToBytes() => _root.WriteGLB().ToArray();

    private void Add<T>(MeshPrimitive part, string channel, DimensionType dimension, ReadOnlySpan<T> values,
        EncodingType encoding = EncodingType.FLOAT, bool isNormalized = false, int? count = null) where T : unmanaged
    {
        Accessor accessor = _root.CreateAccessor();
        accessor.SetVertexData(_root.UseBufferView(MemoryMarshal.AsBytes(values).ToArray()), 0, count ?? values.Length, new AttributeFormat(dimension, encoding, isNormalized));
        part.SetVertexAccessor(channel, accessor);
    }

    private static Vector3 Turn(Vector3 value) => value with { X = -value.X };
}
