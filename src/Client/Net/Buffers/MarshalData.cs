namespace Client.Net.Buffers;

/// <summary>A group of values within a message, which also copies itself.</summary>
public abstract class MarshalData : Marshal
{
    public abstract MarshalData Clone();

    public abstract OctetsStream marshal(OctetsStream stream);

    public abstract OctetsStream unmarshal(OctetsStream stream);
}
