using Client.Net.Buffers;

namespace Client.Net.Lists;

/// <summary>A list that is sent as its compact length and its items.</summary>
/// <typeparam name="T">An item.</typeparam>
/// <typeparam name="TList">The list's own type.</typeparam>
/// <param name="write">Puts an item into a stream.</param>
/// <param name="read">Takes the next one from it.</param>
public abstract class MarshalList<T, TList>(Action<OctetsStream, T> write, Func<OctetsStream, T> read) : List<T>, Marshal
    where TList : MarshalList<T, TList>, new()
{
    public TList Clone()
    {
        TList copy = new();
        copy.AddRange(this);
        return copy;
    }

    public OctetsStream marshal(OctetsStream stream)
    {
        stream.compact_uint32((uint)Count);
        foreach (T item in this)
            write(stream, item);
        return stream;
    }

    /// <summary>Adds the items of a stream.</summary>
    public OctetsStream unmarshal(OctetsStream stream)
    {
        for (uint left = stream.uncompact_uint32(); left > 0; left--)
            Add(read(stream));
        return stream;
    }
}
