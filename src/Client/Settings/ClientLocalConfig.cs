namespace Client.Settings;

/// <summary>A developer's switches for one device, from <c>local_config.json</c>. What the file leaves out is off.</summary>
public sealed class ClientLocalConfig
{
    public bool WriteLogFile;
    public bool WriteResLogFile;
    public int WriteLogLevel;
    public bool EnableLuaPrint;
    public bool ShowFps;
    public bool LogLuaSrcInfo;
    public int LuaCheckingLevel;
}
