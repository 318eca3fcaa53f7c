using Client.Sdk;
using Engine.Device;

namespace Client.Diagnostics;

/// <summary>Describes the device in one line, for logs and for the server.</summary>
public static class DeviceInfoText
{
    public static string Build()
        => $"platform={SystemInfoBridge.GetPlatformId()}:"
            + $"deviceName={DeviceInfo.Name}:"
            + $"deviceType={DeviceInfo.TypeName}:"
            + $"deviceUniqueIdentifier={DeviceInfo.UniqueId}:"
            + $"operatingSystem={DeviceInfo.OperatingSystem}:"
            + $"processorCount={DeviceInfo.ProcessorCount}:"
            + $"systemMemorySize={DeviceInfo.MemorySize}:";
}
