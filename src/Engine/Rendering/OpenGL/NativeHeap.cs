using System.Runtime.InteropServices;

namespace Engine.Rendering.OpenGL;

/// <summary>Settings of the memory that native libraries use.</summary>
internal static partial class NativeHeap
{
    private const int TrimThreshold = -1, MapThreshold = -3;

    /// <summary>Keeps freed memory for the next use instead of handing it back to the system.</summary>
    /// <remarks>
    /// The software renderer takes and frees some megabytes with every draw. Getting fresh pages for them each time can
    /// make drawing three times as slow.
    /// </remarks>
    public static void KeepFreedMemory()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            SetOption(TrimThreshold, 256 << 20);
            SetOption(MapThreshold, 32 << 20);
        }
        catch (EntryPointNotFoundException)
        {
            // A C library without this setting; its heap has ways of its own.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
