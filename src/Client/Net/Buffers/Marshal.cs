namespace Client.Net.Buffers;

/// <summary>Whatever writes itself to a stream and reads itself back.</summary>
public interface Marshal
{
    OctetsStream marshal(OctetsStream stream);

    OctetsStream unmarshal(OctetsStream stream);
}
