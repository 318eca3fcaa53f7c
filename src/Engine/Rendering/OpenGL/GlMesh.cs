using System.Buffers;
using System.Runtime.InteropServices;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>A mesh on the graphics card: one buffer with a stretch for each kind of vertex value, one for the indices.</summary>
internal sealed class GlMesh : GlObject
{
    /// <summary>The channels that say where a corner is.</summary>
    private const int PlaceChannels = 1 << (int)VertexChannel.Position | 1 << (int)VertexChannel.Bones;

    /// <summary>Those that <see cref="SharedVertices.OfFaces"/> takes care of.</summary>
    public const int FaceChannels = PlaceChannels | 1 << (int)VertexChannel.Normal | 1 << (int)VertexChannel.Color;

    private readonly uint _indices;
    private readonly nint[] _offsets = new nint[(int)VertexChannel.Count];
    private nuint _vertexCapacity, _indexCapacity;
    private int _indexVersion = -1;
    private bool _isLasting;
    private readonly Func<Mesh, int[]?> _findFaces;
    private SharedIndices _ofPositions, _ofFaces;
    private int[] _flatCounts = []; // for each part
    private bool _hasPlainFaces;

    public GlMesh(OpenGLDevice device, GL gl) : base(device)
    {
        Vertices = gl.GenBuffer();
        _indices = gl.GenBuffer();
        _findFaces = mesh => SharedVertices.OfFaces(mesh, out _flatCounts, out _hasPlainFaces);
    }

    /// <summary>The buffer with a stretch for each kind of vertex value.</summary>
    public uint Vertices { get; }

    /// <summary>Of the mesh whose vertices the buffer holds.</summary>
    public int Version { get; private set; } = -1;

    /// <summary>A bit for each <see cref="VertexChannel"/> that the mesh has.</summary>
    public int Channels { get; private set; }

    public bool HasShortIndices { get; private set; }

    /// <summary>Where in the buffer the values of each <see cref="VertexChannel"/> begin.</summary>
    public ReadOnlySpan<nint> Offsets => _offsets;

    /// <summary>Brings the buffers in line with the mesh.</summary>
    public void Update(GL gl, Mesh mesh)
    {
        if (Version != mesh.Version)
        {
            Version = mesh.Version;
            UploadVertices(gl, mesh);
        }
        if (_indexVersion != mesh.IndexVersion)
        {
            _indexVersion = mesh.IndexVersion;
            UploadIndices(gl, mesh);
        }
    }

    /// <summary>Whether each face that <see cref="CountFlat"/> counts has one colour.</summary>
    public bool HasPlainFaces => _hasPlainFaces;

    /// <summary>How many indices of a part can be drawn with shaders that light whole faces, see <see cref="ShaderFeatures.Facets"/>. The others follow them.</summary>
    public int CountFlat(GL gl, Mesh mesh, int part) => Share(gl, mesh, ref _ofFaces, _findFaces) ? _flatCounts[part] : 0;

    /// <summary>Chooses the indices with the fewest vertices that the shader can be drawn with.</summary>
    /// <param name="flatFirst">Whether flat faces have to stand before the others.</param>
    public void ChooseIndices(GL gl, Mesh mesh, GlProgram program, bool flatFirst)
    {
        uint chosen = flatFirst ? _ofFaces.Buffer
            : (program.Channels & ~PlaceChannels) == 0 && Share(gl, mesh, ref _ofPositions, SharedVertices.OfPositions) ? _ofPositions.Buffer : _indices;
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, chosen);
    }

    public override void Delete(GL gl)
    {
        gl.DeleteBuffer(_ofPositions.Buffer);
        gl.DeleteBuffer(_ofFaces.Buffer);
        gl.DeleteBuffer(Vertices);
        gl.DeleteBuffer(_indices);
    }

    private unsafe void UploadVertices(GL gl, Mesh mesh)
    {
        nuint size = 0;
        for (VertexChannel channel = 0; channel < VertexChannel.Count; channel++)
            size += (nuint)mesh.DataOf(channel).Bytes.Length;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, Vertices);
        // A buffer that is written again is likely to be written every frame. New memory spares waiting for the card.
        _isLasting = _vertexCapacity == 0;
        BufferUsageARB usage = _isLasting ? BufferUsageARB.StaticDraw : BufferUsageARB.StreamDraw;
        _vertexCapacity = Math.Max(size, _vertexCapacity);
        gl.BufferData(BufferTargetARB.ArrayBuffer, _vertexCapacity, null, usage);

        nint offset = 0;
        Channels = 0;
        for (VertexChannel channel = 0; channel < VertexChannel.Count; channel++)
        {
            ReadOnlySpan<byte> bytes = mesh.DataOf(channel).Bytes;
            if (bytes.IsEmpty)
                continue;
            gl.BufferSubData(BufferTargetARB.ArrayBuffer, offset, bytes);
            _offsets[(int)channel] = offset;
            Channels |= 1 << (int)channel;
            offset += bytes.Length;
        }
    }

    private void UploadIndices(GL gl, Mesh mesh)
    {
        HasShortIndices = mesh.VertexCount <= ushort.MaxValue + 1;
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices);
        BufferUsageARB usage = _indexCapacity == 0 ? BufferUsageARB.StaticDraw : BufferUsageARB.StreamDraw;
        _indexCapacity = Math.Max((nuint)(mesh.AllIndices.Length * (HasShortIndices ? 2 : 4)), _indexCapacity);
        Fill(gl, mesh.AllIndices, usage, _indexCapacity);
    }

    /// <summary>Writes the bound index buffer.</summary>
    private unsafe void Fill(GL gl, ReadOnlySpan<int> indices, BufferUsageARB usage, nuint capacity)
    {
        gl.BufferData(BufferTargetARB.ElementArrayBuffer, capacity, null, usage);
        if (!HasShortIndices)
        {
            gl.BufferSubData(BufferTargetARB.ElementArrayBuffer, 0, indices);
            return;
        }
        byte[] rented = ArrayPool<byte>.Shared.Rent(indices.Length * sizeof(ushort)); // a pool of shorts couldn't be compiled ahead
        Span<ushort> shorts = MemoryMarshal.Cast<byte, ushort>(rented.AsSpan())[..indices.Length];
        for (int i = 0; i < shorts.Length; i++)
            shorts[i] = (ushort)indices[i];
        gl.BufferSubData<ushort>(BufferTargetARB.ElementArrayBuffer, 0, shorts);
        ArrayPool<byte>.Shared.Return(rented);
    }

    /// <summary>Brings indices for shared vertices in line with the mesh; false when it has none.</summary>
    private bool Share(GL gl, Mesh mesh, ref SharedIndices shared, Func<Mesh, int[]?> find)
    {
        if (!_isLasting) // a mesh that changes often would have to be looked through each time
            return false;
        if (!shared.IsKnown || shared.Vertices != Version || shared.Indices != _indexVersion)
        {
            int[]? found = find(mesh);
            uint buffer = shared.Buffer != 0 || found is null ? shared.Buffer : gl.GenBuffer();
            shared = new(IsKnown: true, Version, _indexVersion, buffer, found is not null);
            if (found is not null)
            {
                gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, buffer);
                Fill(gl, found, BufferUsageARB.StaticDraw, (nuint)(found.Length * (HasShortIndices ? 2 : 4)));
            }
        }
        return shared.Exist;
    }

    /// <summary>Indices for shared vertices, and for which version of the mesh they were looked for.</summary>
    private readonly record struct SharedIndices(bool IsKnown, int Vertices, int Indices, uint Buffer, bool Exist);
}
