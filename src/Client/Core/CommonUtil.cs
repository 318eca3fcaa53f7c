namespace Client.Core;

/// <summary>Small helpers for scene objects that many parts share. Main thread only.</summary>
public static partial class CommonUtil
{
    private const string HarmlessShaderError = "Unable to find shaders used for the terrain engine.";

    /// <summary>Subscribes to the log messages of the main thread.</summary>
    public static void AddLogCallback(LogHandler handler) => Log.Received += handler;

    public static void RemoveLogCallback(LogHandler handler) => Log.Received -= handler;

    /// <summary>Makes a warning of an error that means no harm; log handlers call it before they look at the kind.</summary>
    public static void FilterLogMessage(ref string message, ref string stackTrace, ref LogKind kind)
    {
        if (kind == LogKind.Error && message.StartsWith(HarmlessShaderError, StringComparison.Ordinal))
            kind = LogKind.Warning;
    }
}
