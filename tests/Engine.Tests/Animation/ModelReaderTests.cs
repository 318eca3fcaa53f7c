using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using Engine.Animation;
using Engine.Rendering.Renderers;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using Mesh = Engine.Rendering.Meshes.Mesh;

namespace Engine.Tests.Animation;

public sealed class ModelReaderTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void SkinnedModelComesWithBonesAndClipsAndBends()
    {
        GameObject arm = ModelReader.Read(MakeArm(), "arm").Clone();
        SkinnedMeshRenderer skin = arm.GetComponentInChildren<SkinnedMeshRenderer>()!;
        Assert.Equal(["upper", "lower"], skin.Bones.Select(bone => bone!.Name));
        Assert.Equal(new Vector3(1f, 0f, 0f), skin.SharedMesh!.Vertices[1]); // x to the left there, to the right here
        Assert.Equal([0, 2, 1], skin.SharedMesh.Triangles.ToArray());
        Assert.Equal(new Vector3(0f, 1f, 0f), skin.Bones[1]!.Position);
        Assert.Equal(("Engine/Unlit", new Color(0f, 0f, 1f)), (skin.SharedMaterial!.Shader.Name, skin.SharedMaterial.Color));

        ClipPlayer player = arm.GetComponent<ClipPlayer>()!;
        Assert.Equal("bend", player.Clip!.Name);
        player.GetState("bend")!.WrapMode = WrapMode.Hold;
        _world.RunFrame(5f);
        Mesh bent = new();
        skin.BakeMesh(bent);
        // The hand stood one above the elbow. The file turns it by 90 degrees about z, from up towards its right.
        Assert.Equal(new Vector3(1f, 1f, 0f), bent.Vertices[2], new NearVector(0.001f));
    }

    [Fact]
    public void DamagedModelIsNamed()
    {
        byte[] file = MakeArm();
        Array.Clear(file, 100, 200);
        Assert.Contains("arm", Assert.Throws<InvalidDataException>(() => ModelReader.Read(file, "arm")).Message);
        Assert.Throws<InvalidDataException>(() => ModelReader.Read(new byte[10], "arm"));

        Assert.Contains("bone", Assert.Throws<InvalidDataException>(() => ModelReader.Read(MakeArm(hand: 256), "arm")).Message);

        file = MakeArm();
        BitConverter.GetBytes(1_000_000_000).CopyTo(file, 12); // the length of its first part
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<InvalidDataException>(() => ModelReader.Read(file, "arm"));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1_000_000);
    }

    [Fact]
    public void WrittenClipReadsBackUnchanged()
    {
        AnimationClip clip = new()
        {
            Length = 1.5f,
            WrapMode = WrapMode.Loop,
            Tracks =
            [
                new() { Path = "a/b", Member = "LocalRotation", Frames = [new(0f, 0f, 0f, 1f), new(0f, 1f, 0f, 0f)] },
                new() { Component = "CanvasGroup", Member = "Alpha", Curves = [AnimationCurve.Linear(0f, 0f, 1f, 1f), null] },
            ],
            Events = [new() { Time = 0.5f, Method = "Call", Number = 0 }, new() { Time = 1f, Method = "Say", Text = "x" }],
        };
        byte[] file = ClipFile.Write(clip);
        AnimationClip read = ClipFile.Read(file);
        Assert.Equal(file, ClipFile.Write(read));
        Assert.Equal((1.5f, WrapMode.Loop, 2, 2), (read.Length, read.WrapMode, read.Tracks.Count, read.Events.Count));
        Assert.Equal(clip.Tracks[0].Frames, read.Tracks[0].Frames);
        Assert.Equal(0.25f, read.Tracks[1].Curves![0]!.Evaluate(0.25f), 0.001f);
        Assert.Equal(0, read.Events[0].Number);
        Assert.ThrowsAny<Exception>(() => ClipFile.Read("{ \"length\": 1, \"tracks\": [{ \"path\": \"a\" }] }"u8));
    }

    /// <summary>A triangle whose top follows a bone, which bends at height 1 unless it is another.</summary>
    private static byte[] MakeArm(ushort hand = 1)
    {
        ModelRoot root = ModelRoot.CreateModel();
        SharpGLTF.Schema2.Scene scene = root.UseScene("scene");
        Node upper = scene.CreateNode("upper"), lower = upper.CreateNode("lower");
        lower.LocalTransform = new(null, null, new Vector3(0f, 1f, 0f));

        MeshPrimitive part = root.CreateMesh("arm").CreatePrimitive();
        part.SetVertexAccessor("POSITION", Accessor(root, [0f, 0f, 0f, -1f, 0f, 0f, 0f, 2f, 0f], DimensionType.VEC3));
        part.SetVertexAccessor("WEIGHTS_0", Accessor(root, [1f, 0f, 0f, 0f, 1f, 0f, 0f, 0f, 1f, 0f, 0f, 0f], DimensionType.VEC4));
        Accessor joints = root.CreateAccessor();
        joints.SetVertexData(root.UseBufferView(MemoryMarshal.AsBytes<ushort>([0, 0, 0, 0, 0, 0, 0, 0, hand, 0, 0, 0]).ToArray()), 0, 3, new AttributeFormat(DimensionType.VEC4, EncodingType.UNSIGNED_SHORT));
        part.SetVertexAccessor("JOINTS_0", joints);
        Accessor indices = root.CreateAccessor();
        indices.SetIndexData(root.UseBufferView(MemoryMarshal.AsBytes<uint>([0, 1, 2]).ToArray()), 0, 3, IndexEncodingType.UNSIGNED_INT);
        part.SetIndexAccessor(indices);
        part.Material = root.CreateMaterial("cloth");
        part.Material.Extras = JsonNode.Parse("""{ "note": "by hand", "shader": "Engine/Unlit", "properties": { "_Color": "#0000ff" } }""");

        Skin skin = root.CreateSkin("skin");
        skin.BindJoints(Matrix4x4.Identity, [upper, lower, .. Enumerable.Range(2, hand - 1).Select(number => upper.CreateNode($"bone {number}"))]);
        Node body = scene.CreateNode("body");
        body.Mesh = part.LogicalParent;
        body.Skin = skin;
        root.CreateAnimation("bend").CreateRotationChannel(lower, new Dictionary<float, Quaternion>
        {
            [0f] = Quaternion.Identity,
            [1f] = Quaternion.CreateFromAxisAngle(Axis.Forward, MathF.PI / 2f),
        });
        return root.WriteGLB().ToArray();
    }

    private static Accessor Accessor(ModelRoot root, float[] values, DimensionType dimension)
    {
        Accessor accessor = root.CreateAccessor();
        accessor.SetVertexData(root.UseBufferView(MemoryMarshal.AsBytes<float>(values).ToArray()), 0, 3, new AttributeFormat(dimension, EncodingType.FLOAT));
        return accessor;
    }
}
