using Engine.Device;

namespace Client.Sdk;

/// <summary>Answers questions about the device's hardware.</summary>
public static class SysInfo
{
    private const string UnknownText = "UnKnown";

    public static string getBRAND() => UnknownText;

    public static string getMODEL() => UnknownText;

    public static string getGPUDeviceName() => DeviceInfo.Graphics.Name;

    /// <summary>Reads the first run of digits at or after an index, which then stands behind it.</summary>
    /// <returns>0 when no digit follows, or when the number is too large.</returns>
    public static int ParseIntAt(string text, ref int index)
    {
        while (index < text.Length && !char.IsAsciiDigit(text[index]))
            index++;
        int start = index;
        while (index < text.Length && char.IsAsciiDigit(text[index]))
            index++;
        return int.TryParse(text.AsSpan(start, index - start), out int number) ? number : 0;
    }
}
