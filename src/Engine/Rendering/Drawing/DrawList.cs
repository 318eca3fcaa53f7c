using System.Runtime.InteropServices;
using Engine.Rendering.Lighting;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Views;

namespace Engine.Rendering.Drawing;

/// <summary>Collects what one camera draws, puts it in order and hands it to the graphics device.</summary>
public sealed class DrawList
{
    private readonly List<DrawItem> _items = [];
    private readonly List<BoneData> _bones = [];
    private readonly List<(ulong Key, int Index)> _order = [];
    private readonly List<InstanceData> _instances = [];
    private readonly List<DrawCommand> _commands = [];
    private bool _isSeenMirrored; // then the camera sees all triangles wound the other way round

    /// <summary>The camera that it is for; none for the overlay on top of the finished screen.</summary>
    public Camera? Camera { get; private set; }

    /// <summary>Whether the sun looks at it: things outside the camera's picture still throw their shadows into it.</summary>
    internal bool IsForShadows { get; private set; }

    /// <summary>What the size of a billboard is multiplied with to be drawn as a point; 0 where it needs corners.</summary>
    internal float PointScale { get; private set; }

    internal ReadOnlySpan<DrawItem> Items => CollectionsMarshal.AsSpan(_items);

    public void Add(in DrawItem item)
    {
        if (item.Mesh.Exists() && item.Material.Exists())
            _items.Add(item);
    }

    /// <summary>Adds the matrices of a skeleton, from the mesh at rest into the world; returns the number for <see cref="DrawItem.FirstBone"/>.</summary>
    public int AddBones(ReadOnlySpan<Matrix4x4> matrices)
    {
        int first = _bones.Count;
        foreach (ref readonly Matrix4x4 matrix in matrices)
            _bones.Add(new(matrix));
        return first;
    }

    /// <summary>The mesh itself, or its LOD where nobody could tell them apart.</summary>
    /// <param name="mesh">What a renderer shows.</param>
    /// <param name="placement">From the mesh into the world.</param>
    /// <param name="center">Where it stands.</param>
    internal Mesh LodOf(Mesh mesh, in Matrix4x4 placement, Vector3 center)
    {
        if (mesh.VertexCount < MeshLod.FewestVertices)
            return mesh;
        Vector3 size = mesh.Bounds.Transform(placement).Size;
        return MathF.Max(size.X, MathF.Max(size.Y, size.Z)) * PixelsPerMetre(center) < MeshLod.MostPixels ? mesh.Lod : mesh;
    }

    internal void Begin(Camera? camera, bool isForShadows = false, bool hasReplacement = false)
    {
        Camera = camera;
        IsForShadows = isForShadows;
        _isSeenMirrored = !isForShadows && camera is not null && camera.WorldToCamera.GetDeterminant() > 0f;
        PointScale = Graphics.Device.MaxPointWidth > 0f && camera is not null && !hasReplacement ? camera.PixelsPerUnit : 0f;
        _items.Clear();
        _bones.Clear();
    }

    /// <summary>Draws everything that was added.</summary>
    internal void Draw(in DrawOptions options)
    {
        PutInOrder(options);
        MakeCommands(options);
        if (_commands.Count == 0)
            return;
        IGraphicsDevice device = Graphics.Device;
        device.SetInstances(CollectionsMarshal.AsSpan(_instances), CollectionsMarshal.AsSpan(_bones));
        foreach (ref readonly DrawCommand command in CollectionsMarshal.AsSpan(_commands))
        {
            if (command.LightmapIndex >= 0)
                LightmapSettings.Choose(command.LightmapIndex);
            device.Draw(command);
        }
    }

    private float PixelsPerMetre(Vector3 position)
    {
        if (IsForShadows)
            return Quality.ShadowMapSize / Quality.ShadowDistance / 2f; // edges are blurred over two of them
        if (Camera is null)
            return 1f;
        float atOneMetre = Camera.Projection.M22 * Camera.PixelHeight / 2f;
        return Camera.IsOrthographic ? atOneMetre : atOneMetre / MathF.Max(Vector3.Distance(position, Camera.Transform.Position), Camera.NearPlane);
    }

    private void PutInOrder(in DrawOptions options)
    {
        _order.Clear();
        bool isInOrder = true;
        ReadOnlySpan<DrawItem> items = Items;
        for (int i = 0; i < items.Length; i++)
        {
            ref readonly DrawItem item = ref items[i];
            int queue = Math.Clamp(item.Queue ?? item.Material.RenderQueue, 0, 8191);
            if (queue > options.LastQueue)
                continue;
            ulong key = KeyOf(item, queue, options.CameraPosition);
            isInOrder &= _order.Count == 0 || key >= _order[^1].Key;
            _order.Add((key, i));
        }
        if (!isInOrder)
            _order.Sort(); // the index keeps equal things in the order in which they were added
    }

    /// <summary>Opaque things by material and mesh, so that equal ones can be drawn at once; transparent ones from far to near.</summary>
    private static ulong KeyOf(in DrawItem item, int queue, Vector3 cameraPosition)
    {
        ulong key = (ulong)(item.SortingOrder + 32768) << 45 | (ulong)queue << 32;
        if (queue < RenderQueue.FirstTransparent)
            return key | ((uint)item.Material.LookNumber & 0xFFFF) << 16 | (uint)item.Mesh.InstanceId & 0xFFFF;
        Vector3 point = item.SortPoint ?? Vector3.Transform(item.Mesh.Bounds.Center, item.Matrix);
        return 1ul << 63 | key | uint.MaxValue - BitConverter.SingleToUInt32Bits(Vector3.DistanceSquared(point, cameraPosition));
    }

    private void MakeCommands(in DrawOptions options)
    {
        _instances.Clear();
        _commands.Clear();
        ReadOnlySpan<DrawItem> items = Items;
        DrawItem none = default;
        ref readonly DrawItem last = ref none;
        Variant variant = default;
        int firstInstance = 0;
        Vector4 property = default;
        foreach ((_, int index) in _order)
        {
            ref readonly DrawItem item = ref items[index];
            BoneData placement = new(item.Matrix);
            Variant itsVariant = VariantOf(item, placement);
            if (_instances.Count > firstInstance && (itsVariant != variant || !CanJoin(last, item, options.Replacement)))
            {
                AddCommands(last, variant, firstInstance, options);
                firstInstance = _instances.Count;
            }
            if (item.Material != last.Material || item.Overrides != last.Overrides)
                property = InstancePropertyOf(item, options.Replacement);
            last = ref item;
            variant = itsVariant;
            _instances.Add(new()
            {
                LocalToWorld = item.FirstBone is { } bone ? new(new Matrix4x4 { M11 = bone }) : placement, // the bones say the rest
                Lightmap = item.Renderer?.LightmapScaleOffset ?? default,
                Property = property,
            });
        }
        if (_instances.Count > firstInstance)
            AddCommands(last, variant, firstInstance, options);
    }

    private static Vector4 InstancePropertyOf(in DrawItem item, Shader? replacement)
    {
        Shader shader = replacement ?? item.Material.Shader;
        int id = shader.InstancePropertyId;
        return id == 0 ? default : item.Material.FindValue(id, item.Overrides, shader.FindProperty(id)?.DefaultVector ?? default).Vector;
    }

    private static bool CanJoin(in DrawItem last, in DrawItem item, Shader? replacement)
        => last.Mesh == item.Mesh && last.Part == item.Part
            && (replacement is null ? last.Material.LooksLike(item.Material) : last.Material == item.Material) && last.Overrides == item.Overrides;

    private void AddCommands(in DrawItem item, Variant variant, int firstInstance, in DrawOptions options)
    {
        Shader shader = options.Replacement ?? item.Material.Shader;
        if (options.ReplacementTag is { Length: > 0 } tag && (shader.GetTag(tag) is not { } wanted || item.Material.GetTag(tag) != wanted))
            return;
        ulong keywords = shader.KeywordBits(variant.Features & options.Features);
        if (options.Replacement is null)
            keywords |= item.Material.KeywordBitsWith(item.Overrides);
        ulong standIn = keywords;
        if (options.IsWithoutShadows)
            keywords = shader.LeaveOutShadows(keywords, options.CompilesShadows);
        else if (options.CompilesShadows)
            standIn = shader.LeaveOutShadows(keywords, mayBeNew: false);
        if (options.PreparesShaders)
            keywords |= shader.NextToPrepare(keywords, options.DepthOnly);
        foreach (int pass in options.DepthOnly ? shader.DepthPasses : shader.ColorPasses)
        {
            if (shader.PassKeywords[pass] is not 0 and ulong needed && (keywords & needed) == 0)
                continue;
            _commands.Add(new()
            {
                Mesh = item.Mesh,
                Part = item.Part,
                Material = item.Material,
                Shader = shader,
                Pass = pass,
                Keywords = keywords,
                Overrides = item.Overrides,
                FirstInstance = firstInstance,
                InstanceCount = _instances.Count - firstInstance,
                InvertsCulling = _isSeenMirrored != variant.IsMirrored,
                LightmapIndex = (keywords & shader.KeywordBits(ShaderFeatures.Lightmap)) != 0 ? variant.LightmapIndex : -1,
                StandIn = options.CompilesShadows && standIn != keywords ? standIn : null,
                MayWait = options.MayWait,
            });
        }
    }

    private Variant VariantOf(in DrawItem item, in BoneData placement)
    {
        ShaderFeatures features = ShaderFeatures.Fog;
        bool isMirrored = placement.IsMirrored;
        if (item.FirstBone is { } bone)
        {
            features |= _bones[bone].IsUneven ? ShaderFeatures.Bones | ShaderFeatures.UnevenBones : ShaderFeatures.Bones;
            isMirrored = _bones[bone].IsMirrored;
        }
        if (item.Mesh.GetSubMesh(item.Part).Topology == MeshTopology.Points)
            features |= ShaderFeatures.Points;
        if (item.Renderer is null or { ReceivesShadows: true })
            features |= ShaderFeatures.Shadows | ShaderFeatures.SoftShadows;
        int lightmap = item.Renderer?.LightmapIndex ?? -1;
        if (lightmap >= 0)
            features |= LightmapSettings.FeaturesOf(lightmap);
        return new(features, isMirrored, lightmap);
    }

    /// <summary>What of a thing decides how its triangles are drawn, beside mesh and material.</summary>
    private readonly record struct Variant(ShaderFeatures Features, bool IsMirrored, int LightmapIndex);
}
