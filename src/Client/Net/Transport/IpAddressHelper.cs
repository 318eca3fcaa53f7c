using System.Net;

namespace Client.Net.Transport;

public static class IpAddressHelper
{
    /// <summary>An address as a number, so that ranges can be compared: the first byte weighs most.</summary>
    public static long ToInt64(IPAddress address)
    {
        long number = 0;
        byte[] bytes = address.GetAddressBytes();
        for (int i = 0; i < bytes.Length; i++)
            number += (long)bytes[i] << (24 - 8 * i);
        return number;
    }
}
