using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using SDL;

namespace Engine.Device;

/// <summary>Answers about the machine that the game runs on.</summary>
[ForScripts]
public static class DeviceInfo
{
    private static readonly Lazy<int> LazyProcessorFrequency = new(ReadProcessorFrequency);

    private static Timer? _networkWatch;
    private static volatile NetworkReach _network;

    /// <summary>Set at start-up; decides which of the game's platform branches run.</summary>
    public static PlatformKind Platform { get; set; } = PlatformKind.WindowsPlayer;

    public static bool IsMobile => Platform is PlatformKind.Android or PlatformKind.IPhone;

    public static bool IsEditor => Platform is PlatformKind.WindowsEditor or PlatformKind.MacEditor;

    /// <summary>The machine's own name.</summary>
    public static string Name => Environment.MachineName;

    public static string TypeName => IsMobile ? "Handheld" : "Desktop";

    /// <summary>The same in every run on this machine; tells nothing else about it.</summary>
    public static string UniqueId => field ??= ReadUniqueId();

    public static string OperatingSystem => RuntimeInformation.OSDescription;

    /// <summary>The language that the player has chosen for his system, such as "en"; empty when unknown.</summary>
    public static unsafe string Language
    {
        get
        {
            int count;
            SDL_Locale** locales = SDL3.SDL_GetPreferredLocales(&count);
            string language = count > 0 ? Marshal.PtrToStringUTF8((nint)locales[0]->language) ?? "" : "";
            SDL3.SDL_free(locales);
            return language;
        }
    }

    public static int ProcessorCount => Environment.ProcessorCount;

    public static string ProcessorType => field ??= ReadProcessorField("model name") ?? RuntimeInformation.ProcessArchitecture.ToString();

    /// <summary>In MHz; 0 when unknown.</summary>
    public static int ProcessorFrequency => LazyProcessorFrequency.Value;

    /// <summary>In megabytes.</summary>
    public static int MemorySize => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Set by the graphics device once it works.</summary>
    public static GraphicsInfo Graphics { get; set; } = GraphicsInfo.None;

    /// <summary>Whether drawing has a thread of its own: it hasn't.</summary>
    public static bool IsGraphicsMultiThreaded => false;

    /// <summary>From 0 to 1; -1 without a battery.</summary>
    public static float BatteryLevel
    {
        get
        {
            int percent = ReadNumber("/sys/class/power_supply/BAT0/capacity") ?? ReadNumber("/sys/class/power_supply/BAT1/capacity") ?? -100;
            return percent / 100f;
        }
    }

    /// <summary>The network of a simulated device; none: that of this machine.</summary>
    public static NetworkReach? SimulatedNetwork { get; set; }

    /// <remarks>Asking the system takes milliseconds, so that another thread does it, once a second.</remarks>
    public static NetworkReach Network
    {
        get
        {
            if (SimulatedNetwork is { } simulated)
                return simulated;
            if (_networkWatch is null)
            {
                _network = ReadNetwork();
                _networkWatch = new(static _ => _network = ReadNetwork(), null, 1000, 1000);
            }
            return _network;
        }
    }

    /// <summary>Free bytes for this user on the file system that holds a path; -1 when unknown.</summary>
    public static long GetFreeSpace(string path)
    {
        try
        {
            string? folder = Path.GetFullPath(path);
            while (!Directory.Exists(folder))
                folder = Path.GetDirectoryName(folder) ?? "/";
            return new DriveInfo(folder).AvailableFreeSpace;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return -1;
        }
    }

    private static NetworkReach ReadNetwork()
    {
        try
        {
            NetworkInterface[] cards = [.. NetworkInterface.GetAllNetworkInterfaces()
                .Where(static card => card.OperationalStatus != OperationalStatus.Down && card.NetworkInterfaceType != NetworkInterfaceType.Loopback)];
            return cards.Length == 0 ? NetworkReach.None : Array.TrueForAll(cards, IsModem) ? NetworkReach.CarrierData : NetworkReach.LocalNetwork;
        }
        catch (Exception error) when (error is NetworkInformationException or IOException or UnauthorizedAccessException) // a card may go meanwhile
        {
            return NetworkReach.LocalNetwork;
        }
    }

    /// <remarks>Linux tells it by the name.</remarks>
    private static bool IsModem(NetworkInterface card)
        => card.NetworkInterfaceType is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2 || card.Name.StartsWith("ww", StringComparison.Ordinal);

    private static string ReadUniqueId()
    {
        string source = File.Exists("/etc/machine-id") ? File.ReadAllText("/etc/machine-id") : Environment.MachineName + Environment.UserName;
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes("game client " + source)))[..32];
    }

    private static int ReadProcessorFrequency()
    {
        if (ReadNumber("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq") is { } kilohertz)
            return kilohertz / 1000;
        return float.TryParse(ReadProcessorField("cpu MHz"), out float megahertz) ? (int)megahertz : 0;
    }

    private static string? ReadProcessorField(string name)
    {
        const string Path = "/proc/cpuinfo";
        string? line = File.Exists(Path) ? File.ReadLines(Path).FirstOrDefault(line => line.StartsWith(name, StringComparison.Ordinal)) : null;
        return line?[(line.IndexOf(':') + 1)..].Trim();
    }

    private static int? ReadNumber(string path)
        => File.Exists(path) && int.TryParse(File.ReadAllText(path), out int number) ? number : null;
}
