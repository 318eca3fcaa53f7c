/*
 * Turns the bytes of a binary glTF file into a tree of template objects. Read checks the chunk
 * lengths, lets SharpGLTF decode the file and gives the result to a new reader, whose dictionaries
 * hold what the steps share. Build makes the objects of all nodes first, because skins and clips
 * look up their targets among them; then come meshes with their materials, and clips last.
 * Positions, rotations, bind matrices and the order of triangle corners are all converted for the
 * same mirroring, so a change to one needs the others changed too.
 */
using System.Buffers.Binary;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine.Assets;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;
using Engine.Rendering.Textures;
using SharpGLTF.Schema2;
using Material = Engine.Rendering.Materials.Material;
using Mesh = Engine.Rendering.Meshes.Mesh;

namespace Engine.Animation;

/// <summary>Reads models from glTF files: a template with meshes, bones and a <see cref="ClipPlayer"/> that has the clips.</summary>
/// <remarks>
/// The files have x to the left where the engine has it to the right, so everything is mirrored on the way in. A clip whose
/// extras say "loop": true starts over at its end. The extras of a material may have the entries of a material file, so a
/// model says itself which shader it takes.
/// </remarks>
public sealed class ModelReader
{
    /// <summary>Clips are resampled at this rate: with even steps no keyframe has to be searched for.</summary>
    private const float FramesPerSecond = 30f;

    /// <summary>In seconds. A damaged number would ask for more keyframes than there is memory.</summary>
    private const float LongestClip = 3600f;

    /// <summary>
    /// It is its own inverse, so the same matrix leads from the file's space to the engine's and
    /// back.
    /// </summary>
    private static readonly Matrix4x4 Mirror = Matrix4x4.CreateScale(-1f, 1f, 1f);

    /// <summary>
    /// BuildTree fills this for the whole scene; a node outside the scene has no entry, and lookups
    /// must allow for that.
    /// </summary>
    private readonly Dictionary<Node, GameObject> _objects = [];
    /// <summary>
    /// The skin is part of the key because the bind poses are stored in the mesh: one source mesh
    /// under two skins needs two meshes.
    /// </summary>
    private readonly Dictionary<(SharpGLTF.Schema2.Mesh, Skin?), Mesh> _meshes = [];
    /// <summary>
    /// By logical index, which means something only within one file; hence a new reader for each
    /// file.
    /// </summary>
    private readonly Dictionary<int, Material> _materials = [];

    private ModelReader() { }

    /// <param name="file">A binary glTF file, whole in itself.</param>
    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static GameObject Read(ReadOnlyMemory<byte> file, string name)
    {
        CheckChunks(file.Span, name);
        ModelRoot root;
        try
        {
            root = ModelRoot.ReadGLB(new MemoryStream(file.ToArray(), writable: false));
        }
        catch (Exception error) when (error is SharpGLTF.Validation.ModelException or IOException or ArgumentException)
        {
            throw new InvalidDataException($"{name} is no sound model: {error.Message}", error);
        }
        return new ModelReader().Build(root, name);
    }

    internal static GameObject Read(AssetContent content) => Read(content.Bytes, content.ShortName);

    /// <remarks>The decoder takes as much memory as a chunk asks for.</remarks>
    private static void CheckChunks(ReadOnlySpan<byte> file, string name)
    {
        const int FileHeader = 12, ChunkHeader = 8;
        // Position is a long, so adding a 32-bit chunk length can't overflow. A chunk at 12 with
        // 100 bytes of content puts the next one at 12 + 8 + 100 = 120.
        for (long at = FileHeader; at < file.Length; at += ChunkHeader + BinaryPrimitives.ReadUInt32LittleEndian(file[(int)at..]))
        {
            // The first test must stay in front: it makes sure that the four bytes of the length
            // are there before the second reads them.
            if (at + ChunkHeader > file.Length || at + ChunkHeader + BinaryPrimitives.ReadUInt32LittleEndian(file[(int)at..]) > file.Length)
                throw new InvalidDataException($"{name} is no whole model");
        }
    }

    private GameObject Build(ModelRoot root, string name)
    {
        GameObject model = GameObject.CreateTemplate(name, activeSelf: true);
        // Without a default scene the first one counts; without any scene the model has no
        // children.
        SharpGLTF.Schema2.Scene? scene = root.DefaultScene ?? (root.LogicalScenes is [var first, ..] ? first : null);
        foreach (Node node in scene?.VisualChildren ?? [])
            model.Transform.AdoptBuilt(BuildTree(node).Transform);
        // A second pass, as a skin may name joints anywhere in the tree, even ones built after the
        // node that wears it.
        foreach ((Node node, GameObject built) in _objects)
        {
            if (node.Mesh is not null)
                AddMesh(node, built);
        }
        if (root.LogicalAnimations.Count > 0)
        {
            ClipPlayer player = (ClipPlayer)model.AttachNew(typeof(ClipPlayer));
            // The player takes these in when its clips are first asked for, so both properties are
            // set before anything plays. The first clip becomes the default, which starts by
            // itself unless PlaysAutomatically is turned off.
            player.Clips = [.. root.LogicalAnimations.Select(animation => ReadClip(animation, model.Transform))];
            player.Clip = player.Clips[0];
        }
        return model;
    }

    private GameObject BuildTree(Node node)
    {
        GameObject built = GameObject.CreateTemplate(node.Name ?? $"node{node.LogicalIndex}", activeSelf: true);
        _objects.Add(node, built);
        // A node may give its pose as a matrix; this splits it into the three parts that the
        // engine keeps.
        SharpGLTF.Transforms.AffineTransform pose = node.LocalTransform.GetDecomposed();
        built.Transform.LocalPosition = Mirrored(pose.Translation);
        built.Transform.LocalRotation = Mirrored(pose.Rotation);
        // Scale stays as it is: mirroring an axis doesn't change how far things stretch along it.
        built.Transform.LocalScale = pose.Scale;
        foreach (Node child in node.VisualChildren)
            built.Transform.AdoptBuilt(BuildTree(child).Transform);
        return built;
    }

    private void AddMesh(Node node, GameObject owner)
    {
        if (!_meshes.TryGetValue((node.Mesh, node.Skin), out Mesh? mesh))
            _meshes.Add((node.Mesh, node.Skin), mesh = ReadMesh(node.Mesh));
        // In the order of the primitives, which is also that of the submeshes from ReadMesh; a
        // primitive without a material leaves null in its place.
        Material?[] materials = [.. node.Mesh.Primitives.Select(part => ReadMaterial(part.Material))];
        if (node.Skin is not { } skin)
        {
            ((MeshFilter)owner.AttachNew(typeof(MeshFilter))).SharedMesh = mesh;
            ((MeshRenderer)owner.AttachNew(typeof(MeshRenderer))).SharedMaterials = materials;
            return;
        }
        // Read as a round trip: back to the file's space, through its matrix, and mirrored again.
        mesh.BindPoses = [.. skin.InverseBindMatrices.Select(matrix => Mirror * matrix * Mirror)];
        mesh.CheckBones();
        SkinnedMeshRenderer renderer = (SkinnedMeshRenderer)owner.AttachNew(typeof(SkinnedMeshRenderer));
        renderer.SharedMesh = mesh;
        renderer.SharedMaterials = materials;
        // A joint outside the scene becomes null instead of being left out, since vertices name
        // bones by their position in this list.
        renderer.Bones = [.. skin.Joints.Select(joint => _objects.TryGetValue(joint, out GameObject? bone) ? bone.Transform : null)];
        renderer.RootBone = renderer.Bones.FirstOrDefault();

        // Arms may reach anywhere: half as much again as the body at rest, around its first bone.
        Bounds bounds = renderer.RootBone is null ? mesh.Bounds : mesh.Bounds.Transform(mesh.BindPoses[0]);
        // The diagonal is used on every axis, so the box is wide enough whichever way the body
        // turns. A body of 1 by 2 by 2 has a diagonal of 3, which gives 4.5.
        renderer.LocalBounds = new(bounds.Center, Vector3.One * bounds.Size.Length() * 1.5f);
    }

    private static Mesh ReadMesh(SharpGLTF.Schema2.Mesh source)
    {
        List<Vector3> vertices = [], normals = [];
        List<Vector2> texCoords = [];
        List<Color32> colors = [];
        List<BoneWeight> weights = [];
        List<int[]> parts = [];
        foreach (MeshPrimitive part in source.Primitives)
        {
            // Each primitive counts its vertices from 0, but all share one list here, so its
            // indices are moved up by this much.
            int first = vertices.Count;
            vertices.AddRange(part.GetVertexAccessor("POSITION").AsVector3Array().Select(Mirrored));
            int count = vertices.Count - first;
            // Missing attributes are filled in for each vertex, here with zeros, so that all lists
            // stay as long as the vertices.
            normals.AddRange(part.GetVertexAccessor("NORMAL")?.AsVector3Array().Select(Mirrored) ?? new Vector3[count]);
            // The vertical coordinate is turned over: 0.25 becomes 0.75.
            texCoords.AddRange(part.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array().Select(point => new Vector2(point.X, 1f - point.Y)) ?? new Vector2[count]);
            colors.AddRange(part.GetVertexAccessor("COLOR_0")?.AsColorArray().Select(color => (Color32)(Color)color) ?? Enumerable.Repeat(Color32.White, count));
            if (part.GetVertexAccessor("JOINTS_0") is { } joints && part.GetVertexAccessor("WEIGHTS_0") is { } shares)
                weights.AddRange(joints.AsVector4Array().Zip(shares.AsVector4Array(), WeightOf));
            else
                weights.AddRange(Enumerable.Repeat(new BoneWeight(new(1f, 0f, 0f, 0f), 0), count));
            // Mirroring turns triangles inside out, so two corners change places: with 100
            // vertices before it, the triangle 0, 1, 2 becomes 100, 102, 101.
            parts.Add([.. part.GetTriangleIndices().SelectMany(corner => (int[])[first + corner.A, first + corner.C, first + corner.B])]);
        }
        if (texCoords.TrueForAll(static uv => uv == Vector2.Zero)) // a model without textures
            texCoords.Clear();
        Mesh mesh = new()
        {
            Name = source.Name ?? "",
            Vertices = vertices.ToArray(),
            Normals = normals.ToArray(),
            TexCoords = texCoords.ToArray(),
            Colors = colors.ToArray(),
            BoneWeights = weights.ToArray(),
            SubMeshCount = parts.Count,
        };
        for (int i = 0; i < parts.Count; i++)
            mesh.SetIndices(parts[i], part: i);
        // Has to come after the indices are set, as normals are worked out from the triangles. A
        // single normal from the file is enough to skip it.
        if (normals.TrueForAll(normal => normal == Vector3.Zero))
            mesh.RecalculateNormals();
        return mesh;
    }

    private Material? ReadMaterial(SharpGLTF.Schema2.Material? source)
    {
        if (source is null)
            return null;
        if (_materials.TryGetValue(source.LogicalIndex, out Material? known))
            return known;
        string shader = source.Alpha switch
        {
            AlphaMode.BLEND => "Engine/LitTransparent",
            AlphaMode.MASK => "Engine/LitCutout",
            _ => "Engine/Lit",
        };
        Material material = new(Shader.FindOrError(shader)) { Name = source.Name ?? "" };
        if (source.FindChannel("BaseColor") is { } color)
        {
            material.SetColor("_Color", color.Color);
            // When the image can't be made into a texture, the material keeps just its colour.
            if (color.Texture?.PrimaryImage is { } image && Texture2D.FromImage(image.Content.Content.Span, giveUpPixels: true) is { } texture)
            {
                texture.Name = image.Name ?? "";
                material.SetTexture("_MainTex", texture);
            }
        }
        // Applied last, so entries here win over the colour and texture set above.
        if (source.Extras is JsonObject extras)
        {
            foreach (JsonProperty entry in JsonSerializer.SerializeToElement(extras).EnumerateObject())
                MaterialFile.TryApply(material, entry); // modelling programs leave notes of their own there
        }
        _materials.Add(source.LogicalIndex, material);
        return material;
    }

    private AnimationClip ReadClip(SharpGLTF.Schema2.Animation source, Transform root)
    {
        // Written as a negation so that NaN, which fails every comparison, is refused too.
        if (!(source.Duration <= LongestClip))
            throw new InvalidDataException($"the clip \"{source.Name}\" lasts {source.Duration} seconds");
        // Rounded up, so that the steps are even and the last keyframe falls on the end: 1.05
        // seconds give 31.5, so 32 steps and 33 keyframes. A clip of no length still gets one
        // step, which keeps the division below from dividing by zero.
        int steps = Math.Max((int)MathF.Ceiling(source.Duration * FramesPerSecond), 1);
        List<ClipTrack> tracks = [];
        foreach (AnimationChannel channel in source.Channels)
        {
            if (channel.TargetNode is not { } node || !_objects.TryGetValue(node, out GameObject? target))
                continue;
            (string member, Func<float, Vector4>? sample) = channel.TargetNodePath switch
            {
                PropertyPath.translation => (nameof(Transform.LocalPosition), Sampler(channel.GetTranslationSampler(), value => Mirrored(value).AsVector4())),
                PropertyPath.rotation => (nameof(Transform.LocalRotation), Sampler(channel.GetRotationSampler(), value => Mirrored(value).AsVector4())),
                PropertyPath.scale => (nameof(Transform.LocalScale), Sampler(channel.GetScaleSampler(), value => value.AsVector4())),
                _ => ("", null),
            };
            // Channels that drive something else, such as morph weights, are left out.
            if (sample is null)
                continue;
            var frames = new Vector4[steps + 1];
            for (int i = 0; i <= steps; i++)
                frames[i] = sample(source.Duration * i / steps);
            // Compared with the first frame, not the one before, so a slow drift still counts as
            // movement. The limit is a squared distance: 1e-10 means 0.00001. A still track keeps
            // one frame, because its value may differ from the node's own pose.
            bool isStill = Array.TrueForAll(frames, frame => Vector4.DistanceSquared(frame, frames[0]) < 1e-10f);
            tracks.Add(new() { Path = PathOf(target.Transform, root), Member = member, Frames = isStill ? frames[..1] : frames });
        }
        // The player finds clips by name and replaces an earlier one of the same name, so of two
        // namesakes the later stays.
        return new()
        {
            Name = source.Name ?? $"clip{source.LogicalIndex}",
            Length = source.Duration,
            WrapMode = source.Extras?["loop"]?.GetValue<bool>() == true ? WrapMode.Loop : WrapMode.Default,
            Tracks = tracks,
        };
    }

    private static Func<float, Vector4> Sampler<T>(IAnimationSampler<T> source, Func<T, Vector4> convert)
    {
        SharpGLTF.Animations.ICurveSampler<T> curve = source.CreateCurveSampler();
        return time => convert(curve.GetPoint(time));
    }

    /// <summary>
    /// Climbs from the target and leaves the root's own name out, as PoseMixer searches for the
    /// path from the root down.
    /// </summary>
    private static string PathOf(Transform target, Transform root)
    {
        string path = target.Name;
        for (Transform? node = target.Parent; node is not null && node != root; node = node.Parent)
            path = $"{node.Name}/{path}";
        return path;
    }

    private static BoneWeight WeightOf(Vector4 joints, Vector4 shares)
    {
        // Tests all four at once: any joint above 255 makes the maximum differ. It must come
        // before the casts to byte, where 256 would turn into bone 0.
        if (Vector4.Max(joints, new(byte.MaxValue)) != new Vector4(byte.MaxValue))
            throw new InvalidDataException($"a vertex names a bone after the {byte.MaxValue + 1} that a mesh can have");
        // Shares are scaled to a sum of 1, so 2, 1, 1, 0 become 0.5, 0.25, 0.25, 0. When they add
        // up to nothing, the first joint takes the vertex whole.
        float sum = shares.X + shares.Y + shares.Z + shares.W;
        return new(sum > 0f ? shares / sum : new(1f, 0f, 0f, 0f), (byte)joints.X, (byte)joints.Y, (byte)joints.Z, (byte)joints.W);
    }

    private static Vector3 Mirrored(Vector3 value) => value with { X = -value.X };

    /// <summary>
    /// Mirroring x reverses turns about y and z but not those about x: 90 degrees about y become
    /// -90.
    /// </summary>
    private static Quaternion Mirrored(Quaternion value) => new(value.X, -value.Y, -value.Z, value.W);
}
