using Engine.Animation;
using Engine.Assets;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;
using Silk.NET.OpenGL;
using Shader = Engine.Rendering.Materials.Shader;

namespace Bench.Compared;

/// <summary>People of the sample game who run on the spot, each in a moment of its own.</summary>
internal sealed class PeoplePicture(GL gl) : Picture(gl)
{
    private const int Count = 100;

    private readonly ClipState[] _runners = new ClipState[Count];
    private AnimationClip _run = null!;
    private Bone[] _bones = [];
    private Matrix4x4[] _poses = []; // of one person
    private Vector4[] _rows = []; // three for each bone of each person
    private uint _program, _vertexArray, _rowBuffer, _rowTexture, _indexCount;

    public override string Name => "100 people who run";

    public override void Build()
    {
        GameObject model = BuiltInResources.Load<GameObject>("models/people/wanderer.glb")!;
        _run = BuiltInResources.Load<AnimationClip>("models/people/run01")!;
        Material material = new(Shader.Find("Engine/Lit")!);
        for (int i = 0; i < Count; i++)
        {
            GameObject person = model.Clone();
            person.Transform.Position = PositionOf(i);
            foreach (SkinnedMeshRenderer part in person.GetComponentsInChildren<SkinnedMeshRenderer>())
            {
                part.SharedMaterial = material;
                part.Enabled = part.GameObject.Name == "body";
            }
            ClipPlayer player = person.AddComponent<ClipPlayer>();
            player.AddClip(_run, "run");
            player.Play("run");
            _runners[i] = player.GetState("run")!;
            _runners[i].Speed = 0f;
        }
        Prepare(model.Transform.Find("body")!.GameObject.GetComponent<SkinnedMeshRenderer>()!, model.Transform);
    }

    public override void Move(float time)
    {
        for (int i = 0; i < Count; i++)
            _runners[i].Time = MomentOf(i, time);
    }

    public override unsafe void DrawPlainly(float time, in Matrix4x4 viewProjection)
    {
        int next = 0;
        for (int i = 0; i < Count; i++)
        {
            float frame = MomentOf(i, time) % _run.Length / _run.Length;
            for (int b = 0; b < _bones.Length; b++)
            {
                ref readonly Bone bone = ref _bones[b];
                Matrix4x4 pose = Matrix4x4.CreateFromQuaternion(Sample(bone.Turns, frame).AsQuaternion());
                pose.Translation = Sample(bone.Positions, frame).AsVector3() + (bone.Parent < 0 ? PositionOf(i) : default);
                _poses[b] = bone.Parent < 0 ? pose : pose * _poses[bone.Parent];
                Matrix4x4 moved = Matrix4x4.Transpose(bone.Bind * _poses[b]);
                _rows[next++] = moved.X;
                _rows[next++] = moved.Y;
                _rows[next++] = moved.Z;
            }
        }
        Gl.BindBuffer(BufferTargetARB.TextureBuffer, _rowBuffer);
        Gl.BufferData<Vector4>(BufferTargetARB.TextureBuffer, _rows, BufferUsageARB.StreamDraw);
        Gl.ActiveTexture(TextureUnit.Texture0);
        Gl.BindTexture(TextureTarget.TextureBuffer, _rowTexture);
        Use(_program, _vertexArray, viewProjection);
        Gl.DrawElementsInstanced(PrimitiveType.Triangles, _indexCount, DrawElementsType.UnsignedShort, null, Count);
    }

    private static Vector3 PositionOf(int i) => new((i % 20 - 9.5f) * 0.9f, i / 20 * 1.7f - 4.2f, 9f);

    private static float MomentOf(int i, float time) => time + i * 0.037f;

    private static Vector4 Sample(Vector4[] frames, float time)
    {
        if (frames.Length == 1)
            return frames[0];
        float frame = time * (frames.Length - 1);
        int index = Math.Min((int)frame, frames.Length - 2);
        return Vector4.Lerp(frames[index], frames[index + 1], frame - index); // close enough together to do without normalising
    }

    private void Prepare(SkinnedMeshRenderer body, Transform model)
    {
        Mesh mesh = body.SharedMesh!;
        _bones = [.. body.Bones.Select((bone, i) => new Bone(
            Array.IndexOf(body.Bones, bone!.Parent),
            mesh.BindPoses[i],
            FramesOf(bone, nameof(Transform.LocalRotation)) ?? [bone.LocalRotation.AsVector4()],
            FramesOf(bone, nameof(Transform.LocalPosition)) ?? [bone.LocalPosition.AsVector4()]))];
        _poses = new Matrix4x4[_bones.Length];
        _rows = new Vector4[_bones.Length * 3 * Count];
        _program = Compile($$"""
            layout(location = 0) in vec3 Position;
            layout(location = 1) in vec3 Normal;
            layout(location = 2) in vec4 Color;
            layout(location = 3) in vec4 Weights;
            layout(location = 4) in uvec4 Bones;
            uniform mat4 ViewProjection;
            uniform samplerBuffer Rows;
            out vec3 Light;
            {{Light}}
            void main()
            {
              ivec4 first = (ivec4(Bones) + gl_InstanceID * {{_bones.Length}}) * 3;
              vec4 x = vec4(0.0), y = vec4(0.0), z = vec4(0.0);
              for (int i = 0; i < 4; i++)
              {
                x += texelFetch(Rows, first[i]) * Weights[i];
                y += texelFetch(Rows, first[i] + 1) * Weights[i];
                z += texelFetch(Rows, first[i] + 2) * Weights[i];
              }
              vec4 place = vec4(Position, 1.0);
              gl_Position = ViewProjection * vec4(dot(x, place), dot(y, place), dot(z, place), 1.0);
              Light = Lit(Color.rgb, normalize(vec3(dot(x.xyz, Normal), dot(y.xyz, Normal), dot(z.xyz, Normal))));
            }
            """,
            """
            in vec3 Light;
            out vec4 Result;
            void main() { Result = vec4(Light, 1.0); }
            """);
        _vertexArray = Gl.GenVertexArray();
        Gl.BindVertexArray(_vertexArray);
        Fill(BufferTargetARB.ArrayBuffer, mesh.Vertices);
        Describe(0, 3, 12, 0);
        Fill(BufferTargetARB.ArrayBuffer, mesh.Normals);
        Describe(1, 3, 12, 0);
        Fill(BufferTargetARB.ArrayBuffer, mesh.Colors);
        DescribeColor(2, 4, 0);
        Fill(BufferTargetARB.ArrayBuffer, mesh.BoneWeights);
        Describe(3, 4, 20, 0);
        Gl.EnableVertexAttribArray(4);
        unsafe
        {
            Gl.VertexAttribIPointer(4, 4, VertexAttribIType.UnsignedByte, 20, (void*)16);
        }
        Fill<ushort>(BufferTargetARB.ElementArrayBuffer, [.. mesh.Triangles.ToArray().Select(index => (ushort)index)]);
        _indexCount = (uint)mesh.Triangles.Length;
        _rowBuffer = Fill<Vector4>(BufferTargetARB.TextureBuffer, _rows);
        _rowTexture = Gl.GenTexture();
        Gl.BindTexture(TextureTarget.TextureBuffer, _rowTexture);
        Gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, _rowBuffer);

        Vector4[]? FramesOf(Transform bone, string member) => _run.Tracks.FirstOrDefault(track => track.Member == member && model.Find(track.Path) == bone)?.Frames;
    }

    private readonly record struct Bone(int Parent, Matrix4x4 Bind, Vector4[] Turns, Vector4[] Positions);
}
