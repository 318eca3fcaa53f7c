using System.Runtime.InteropServices;

namespace Engine.Device;

/// <summary>Settings of the memory that native libraries use.</summary>
public static partial class NativeHeap
{
    private const int TrimThreshold = -1, MapThreshold = -3, MostHeaps = -8;

    private static readonly TimeSpan KeepingTime = TimeSpan.FromMinutes(5);
    private static Timer? _keeping; // none: freed memory isn't kept

    /// <summary>Lets threads share a few heaps. Counts for those that start later.</summary>
    /// <remarks>Usually each has one of its own, where what it once needed stays even after its end.</remarks>
    public static void ShareAmongThreads() => Try(static () => SetOption(MostHeaps, 4));

    /// <summary>Keeps freed memory for the next use, and hands it back to the system only every few minutes.</summary>
    /// <remarks>
    /// The software renderer takes and frees some megabytes with every draw. Getting fresh pages for them each time can
    /// make drawing three times as slow. But the heaps of other threads keep theirs as well, some 30 MB within half an hour.
    /// </remarks>
    public static void KeepFreedMemory() => Try(static () =>
    {
        SetOption(TrimThreshold, 256 << 20);
        SetOption(MapThreshold, 32 << 20);
        _keeping ??= new(static _ => GiveBack(), null, KeepingTime, KeepingTime);
    });

    /// <summary>Hands over to the system what has been kept until now. That is slow, so another thread does it.</summary>
    public static void GiveBack() => Task.Run(static () => Try(static () => _ = Trim(0)));

    private static void Try(Action step)
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            step();
        }
        catch (EntryPointNotFoundException)
        {
            // A C library without this setting; its heap has ways of its own.
        }
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint kept);

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial void SetOption(int option, int value);
}
