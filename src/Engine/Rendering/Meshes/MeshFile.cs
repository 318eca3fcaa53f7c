/*
 * Turns a mesh into one block of bytes and back. Write puts down a marker, the vertex count, each
 * vertex channel, the parts with their indices and then the bind poses; Read takes them in exactly
 * this order, so a change on one side needs its match on the other. Read checks the marker,
 * counts, lengths, topologies and indices as it goes, and throws InvalidDataException at the first
 * that doesn't fit. Its place in the file is held by SpanReader, which cuts what was read off the
 * front.
 */
using System.Runtime.InteropServices;

namespace Engine.Rendering.Meshes;

/// <summary>Meshes as files: the numbers as they lie in memory, so that reading one is copying.</summary>
public static class MeshFile
{
    private const int Magic = 0x3148534D; // "MSH1"

    /// <summary>More than any mesh has; a damaged count must not ask for all memory.</summary>
    private const int MostItems = 1 << 24, MostParts = 1 << 12;

    public static byte[] Write(Mesh mesh)
    {
        using MemoryStream stream = new();
        using BinaryWriter writer = new(stream);
        writer.Write(Magic);
        writer.Write(mesh.VertexCount);
        // The channels go out in the order of the enum's numbers, while Read names them one by
        // one. Reordering VertexChannel therefore changes the format.
        for (VertexChannel channel = 0; channel < VertexChannel.Count; channel++)
        {
            ReadOnlySpan<byte> bytes = mesh.DataOf(channel).Bytes;
            writer.Write(bytes.Length);
            writer.Write(bytes);
        }
        writer.Write(mesh.SubMeshCount);
        for (int part = 0; part < mesh.SubMeshCount; part++)
        {
            writer.Write((int)mesh.GetSubMesh(part).Topology);
            // Counts indices, not bytes, unlike the length before each channel.
            writer.Write(mesh.IndicesOf(part).Length);
            writer.Write(MemoryMarshal.AsBytes(mesh.IndicesOf(part)));
        }
        writer.Write(mesh.BindPoses.Length);
        writer.Write(MemoryMarshal.AsBytes<Matrix4x4>(mesh.BindPoses));
        return stream.ToArray();
    }

    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static Mesh Read(ReadOnlySpan<byte> file)
    {
        SpanReader reader = new(file);
        if (reader.Read() != Magic)
            throw new InvalidDataException("this is no mesh file");
        Mesh mesh = new();
        int vertexCount = reader.ReadCount();
        mesh.Vertices = reader.ReadChannel<Vector3>(vertexCount);
        mesh.Normals = reader.ReadChannel<Vector3>(vertexCount);
        mesh.Tangents = reader.ReadChannel<Vector4>(vertexCount);
        mesh.Colors = reader.ReadChannel<Color32>(vertexCount);
        for (int channel = 0; channel < 4; channel++)
            mesh.SetTexCoords(channel, reader.ReadChannel<Vector2>(vertexCount));
        mesh.BoneWeights = reader.ReadChannel<BoneWeight>(vertexCount);

        int partCount = reader.ReadCount(MostParts);
        mesh.SubMeshCount = partCount;
        for (int part = 0; part < partCount; part++)
        {
            MeshTopology topology = (MeshTopology)reader.Read();
            // The enum has gaps: 1 and 2, for example, name no topology and are refused here.
            if (!Enum.IsDefined(topology))
                throw new InvalidDataException($"a part of the mesh is of the unknown kind {topology}");
            ReadOnlySpan<int> indices = reader.ReadItems<int>(reader.ReadCount());
            foreach (int index in indices)
            {
                // As uint a negative index becomes huge, -1 for example 4294967295, so one
                // comparison refuses both ends.
                if ((uint)index >= (uint)vertexCount)
                    throw new InvalidDataException($"the mesh names vertex {index} of {vertexCount}");
            }
            mesh.SetIndices(indices, topology, part);
        }
        mesh.BindPoses = reader.ReadItems<Matrix4x4>(reader.ReadCount()).ToArray();
        if (mesh.BindPoses.Length > 0)
            mesh.CheckBones();
        return mesh;
    }

    private ref struct SpanReader(ReadOnlySpan<byte> file)
    {
        /// <summary>
        /// Reading shortens this span, so a copy of the reader would keep a place of its own.
        /// </summary>
        private ReadOnlySpan<byte> _left = file;

        public int Read() => ReadItems<int>(1)[0];

        /// <summary>
        /// A negative number fails the pattern, and one above the limit fails the comparison; the
        /// limit itself still passes.
        /// </summary>
        public int ReadCount(int most = MostItems)
            => Read() is >= 0 and int count && count <= most ? count : throw new InvalidDataException("a count is out of range");

        /// <summary>One value for each vertex, or none at all.</summary>
        public ReadOnlySpan<T> ReadChannel<T>(int vertexCount) where T : unmanaged
        {
            int length = Read();
            // With 100 vertices and a T of 12 bytes only 0 or 1200 gets through.
            if (length != 0 && length != vertexCount * (long)Marshal.SizeOf<T>())
                throw new InvalidDataException("a vertex value doesn't fit the number of vertices");
            return length == 0 ? [] : ReadItems<T>(vertexCount);
        }

        public ReadOnlySpan<T> ReadItems<T>(int count) where T : unmanaged
        {
            long length = count * (long)Marshal.SizeOf<T>();
            // Checked as long before the casts to int below, which can't overflow once the length
            // fits the span.
            if (length > _left.Length)
                throw new InvalidDataException("the file ends early");
            // The items aren't copied: they are a view of the file's memory and live no longer
            // than it does.
            ReadOnlySpan<T> items = MemoryMarshal.Cast<byte, T>(_left[..(int)length]);
            _left = _left[(int)length..];
            return items;
        }
    }
}
