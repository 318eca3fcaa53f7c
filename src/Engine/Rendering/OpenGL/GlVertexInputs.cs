using Engine.Rendering.Drawing;
using Engine.Rendering.Meshes;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>What vertex shaders read: the values of a mesh, and the placements of its instances.</summary>
/// <remarks>All meshes share one vertex array. The software renderer compiles a shader anew for each arrangement of its inputs: in arrays
/// of their own, small meshes would differ by how far apart their values lie, and old ones from new ones.</remarks>
internal sealed class GlVertexInputs
{
    /// <summary>Where shaders find <see cref="InstanceData.Property"/>.</summary>
    public const uint InstanceProperty = InstanceAttribute + 4;

    /// <summary>The first of the attributes that hold an <see cref="InstanceData"/>.</summary>
    private const uint InstanceAttribute = 10;

    private readonly GL _gl;
    private readonly uint _id;
    private (GlMesh? Mesh, int Version) _source;
    private int _channels; // that are read from the mesh, a bit for each
    private int _firstInstance = -1;

    public unsafe GlVertexInputs(GL gl)
    {
        _gl = gl;
        _id = gl.GenVertexArray();
        gl.BindVertexArray(_id);
        for (uint i = 0; i < sizeof(InstanceData) / sizeof(Vector4); i++)
        {
            gl.EnableVertexAttribArray(InstanceAttribute + i);
            gl.VertexAttribDivisor(InstanceAttribute + i, 1);
        }
        for (VertexChannel channel = 0; channel < VertexChannel.Count; channel++)
            Disable(channel);
    }

    /// <summary>Draws nothing a few times from changing places.</summary>
    /// <remarks>The software renderer arranges the inputs in another way once they have changed often, and would compile the first shaders for both.</remarks>
    public unsafe void Settle(uint buffer)
    {
        for (int first = 1; first < 8; first++)
        {
            PointToInstances(buffer, first);
            _gl.DrawElementsInstanced(PrimitiveType.Triangles, 0, DrawElementsType.UnsignedShort, null, 1);
        }
        _gl.GetError(); // there is no program yet
    }

    /// <summary>Makes it the one that draws read, after others may have used the context.</summary>
    public void Choose()
    {
        _gl.BindVertexArray(_id);
        _source = default;
    }

    public void PointToMesh(GlMesh mesh)
    {
        if (_source == (mesh, mesh.Version))
            return;
        _source = (mesh, mesh.Version);
        PointTo(mesh.Vertices, mesh.Channels, mesh.Offsets);
    }

    /// <summary>Says where in a buffer the values of some channels begin.</summary>
    public void PointTo(uint vertices, int channels, ReadOnlySpan<nint> offsets)
    {
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices);
        for (VertexChannel channel = 0; channel < VertexChannel.Count; channel++)
        {
            int bit = 1 << (int)channel;
            if ((channels & bit) != 0)
            {
                if ((_channels & bit) == 0)
                    Enable(channel);
                Point(channel, offsets[(int)channel]);
            }
            else if ((_channels & bit) != 0)
                Disable(channel);
        }
        _channels = channels;
    }

    /// <summary>Says from where on the placements lie in their buffer.</summary>
    public unsafe void PointToInstances(uint buffer, int first)
    {
        if (_firstInstance == first)
            return;
        _firstInstance = first;
        uint stride = (uint)sizeof(InstanceData);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        for (uint i = 0; i < stride / sizeof(Vector4); i++)
            _gl.VertexAttribPointer(InstanceAttribute + i, 4, VertexAttribPointerType.Float, false, stride, (void*)(first * (nint)stride + (nint)i * sizeof(Vector4)));
    }

    public void Delete() => _gl.DeleteVertexArray(_id);

    private void Enable(VertexChannel channel)
    {
        _gl.EnableVertexAttribArray((uint)channel);
        if (channel == VertexChannel.Bones)
            _gl.EnableVertexAttribArray((uint)channel + 1);
    }

    private unsafe void Point(VertexChannel channel, nint offset)
    {
        uint location = (uint)channel;
        switch (channel)
        {
            case VertexChannel.Position or VertexChannel.Normal:
                _gl.VertexAttribPointer(location, 3, VertexAttribPointerType.Float, false, 0, (void*)offset);
                break;
            case VertexChannel.Tangent:
                _gl.VertexAttribPointer(location, 4, VertexAttribPointerType.Float, false, 0, (void*)offset);
                break;
            case VertexChannel.Color:
                _gl.VertexAttribPointer(location, 4, VertexAttribPointerType.UnsignedByte, true, 0, (void*)offset);
                break;
            case VertexChannel.Bones:
                uint stride = (uint)sizeof(BoneWeight);
                _gl.VertexAttribPointer(location, 4, VertexAttribPointerType.Float, false, stride, (void*)offset);
                _gl.VertexAttribIPointer(location + 1, 4, VertexAttribIType.UnsignedByte, stride, (void*)(offset + sizeof(Vector4)));
                break;
            default:
                _gl.VertexAttribPointer(location, 2, VertexAttribPointerType.Float, false, 0, (void*)offset);
                break;
        }
    }

    /// <summary>What a mesh lacks is white, faces up, and has a texture running to the right.</summary>
    private void Disable(VertexChannel channel)
    {
        uint location = (uint)channel;
        _gl.DisableVertexAttribArray(location);
        switch (channel)
        {
            case VertexChannel.Normal:
                _gl.VertexAttrib4(location, 0f, 1f, 0f, 0f);
                break;
            case VertexChannel.Tangent:
                _gl.VertexAttrib4(location, 1f, 0f, 0f, 1f);
                break;
            case VertexChannel.Color:
                _gl.VertexAttrib4(location, 1f, 1f, 1f, 1f);
                break;
            case VertexChannel.Bones:
                _gl.DisableVertexAttribArray(location + 1);
                break;
            default:
                _gl.VertexAttrib4(location, 0f, 0f, 0f, 0f);
                break;
        }
    }
}
