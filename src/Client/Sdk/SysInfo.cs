using Client.Sdk.Android;
using Engine.Device;

namespace Client.Sdk;

/// <summary>Answers questions about the device's hardware.</summary>
[ForScripts]
public static class SysInfo
{
    private const string UnknownText = "UnKnown";
    private const string ProcessorFile = "/proc/cpuinfo";
    private const string FrequencyFolder = "/sys/devices/system/cpu/cpu0/cpufreq/";

    public static string getCpuCoreNumber() => $"{DeviceInfo.ProcessorCount}";

    /// <summary>MHz.</summary>
    public static int getCurCpuFreq() => DeviceInfo.ProcessorFrequency;

    /// <summary>kHz.</summary>
    public static string getCpuMinFreq() => ReadLines(FrequencyFolder + "cpuinfo_min_freq").FirstOrDefault() ?? $"{DeviceInfo.ProcessorFrequency}";

    /// <inheritdoc cref="getCpuMinFreq"/>
    public static string getCpuMaxFreq() => ReadLines(FrequencyFolder + "cpuinfo_max_freq").FirstOrDefault() ?? $"{DeviceInfo.ProcessorFrequency}";

    /// <summary>The line with the processor's chip, as the system writes it; empty when it doesn't tell.</summary>
    public static string getCpuNameChip()
        => ReadLines(ProcessorFile).FirstOrDefault(line => line.Contains("hardware", StringComparison.OrdinalIgnoreCase)) ?? "";

    public static string getCpuCoreName() => ReadCoreName(ReadLines(ProcessorFile).FirstOrDefault()) ?? DeviceInfo.ProcessorType;

    /// <summary>Megabytes.</summary>
    public static string GetTotalMemory()
    {
        const string Name = "MemTotal:";
        string? line = ReadLines("/proc/meminfo").FirstOrDefault(line => line.Contains(Name));
        int index = line?.IndexOf(Name, StringComparison.Ordinal) + Name.Length ?? 0;
        if (line is null || ParseIntAt(line, ref index) is not (> 0 and int kilobytes))
        {
            Log.Warning($"GetTotalMemory exception:{DeviceInfo.MemorySize}");
            return $"{DeviceInfo.MemorySize}";
        }
        Log.Warning($"GetTotalMemory :{kilobytes}");
        return $"{kilobytes / 1024}";
    }

    /// <summary>A size such as "1.5M"; "0" when the system doesn't tell.</summary>
    public static string GetAvailMemory()
    {
        try
        {
            IJavaObject memory = AndroidPlayer.App.Create("android.app.ActivityManager$MemoryInfo");
            AndroidPlayer.CurrentActivity.Ask<IJavaObject>("getSystemService", "activity").Call("getMemoryInfo", memory);
            return memory["availMem"] is long bytes ? FormatSize(bytes) : "0";
        }
        catch (JavaException)
        {
            return "0"; // also the answer away from phones
        }
    }

    public static string getGPUDeviceName() => DeviceInfo.Graphics.Name;

    public static string getGPUDeviceVendor() => DeviceInfo.Graphics.Vendor;

    /// <summary>Megabytes.</summary>
    public static int getGPUMemorySize() => DeviceInfo.Graphics.MemoryInMegabytes;

    public static int getGPUShaderLevel() => DeviceInfo.Graphics.ShaderLevel;

    public static bool supportMultiThreaded() => DeviceInfo.IsGraphicsMultiThreaded;

    public static string getBRAND() => ReadBuild("android.os.Build", "BRAND");

    public static string getMODEL() => ReadBuild("android.os.Build", "MODEL");

    /// <summary>The release of the phone's system.</summary>
    public static string getSDKVersion() => ReadBuild("android.os.Build$VERSION", "RELEASE");

    /// <summary>Reads the first run of digits at or after an index, which then stands behind it.</summary>
    /// <returns>0 when no digit follows, or when the number is too large.</returns>
    [NotForScripts]
    public static int ParseIntAt(string text, ref int index)
    {
        while (index < text.Length && !char.IsAsciiDigit(text[index]))
            index++;
        int start = index;
        while (index < text.Length && char.IsAsciiDigit(text[index]))
            index++;
        return int.TryParse(text.AsSpan(start, index - start), out int number) ? number : 0;
    }

    internal static string FormatSize(long bytes) => bytes switch
    {
        > 1 << 20 => $"{bytes / 1048576.0:###.##}M",
        > 1 << 10 => $"{bytes / 1024.0:###.##}K",
        _ => $"{bytes}B",
    };

    /// <summary>What stands behind the first ":" or "\" of a line; none without one.</summary>
    internal static string? ReadCoreName(string? line) => line?.Split([':', '\\'], 2) is [_, var name] ? name : null;

    private static string ReadBuild(string className, string field)
    {
        try
        {
            return AndroidPlayer.App.ReadStatic(className, field) as string ?? UnknownText;
        }
        catch (JavaException)
        {
            return UnknownText; // also the answer away from phones
        }
    }

    /// <summary>The lines of a system file; none when it can't be read.</summary>
    private static string[] ReadLines(string path)
    {
        try
        {
            return File.ReadAllLines(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return []; // not every system has it
        }
    }
}
