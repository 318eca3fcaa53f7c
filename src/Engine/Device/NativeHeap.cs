using System.Runtime.InteropServices;

namespace Engine.Device;

/// <summary>Settings of the memory that native libraries use.</summary>
public static partial class NativeHeap
{
    private const int TrimThreshold = -1, TopPad = -2, MapThreshold = -3;

    /// <summary>Keeps freed memory for the next use instead of handing it back to the system.</summary>
    /// <remarks>
    /// The software renderer takes and frees some megabytes with every draw. Getting fresh pages for them each time can
    /// make drawing three times as slow.
    /// </remarks>
    public static void KeepFreedMemory() => Try(static () =>
    {
        SetOption(TrimThreshold, 256 << 20);
        SetOption(MapThreshold, 32 << 20);
        GrowInLargePages();
    });

    /// <summary>Hands over to the system what has been kept until now. That is slow, so another thread does it.</summary>
    public static void GiveBack() => Task.Run(static () => Try(static () =>
    {
        _ = Trim(0);
        MainThread.Post(GrowInLargePages); // what its heap takes next would come in small ones again
    }));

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

    /// <summary>Gives the heap room for what a game needs; the system fills it with large pages as soon as they are used.</summary>
    /// <remarks>Small ones come one by one, which can take the main thread 5 ms for each megabyte.</remarks>
    private static unsafe void GrowInLargePages()
    {
        const int PageSize = 2 << 20, Room = 192 << 20, UsualPad = 128 << 10, HugePages = 14;
        SetOption(TopPad, Room);
        void* first = NativeMemory.Alloc(PageSize * 4); // doesn't fit into what there is, so the heap grows
        NativeMemory.Free(first);
        SetOption(TopPad, UsualPad);
        _ = Advise(((nint)first + PageSize - 1) & -PageSize, Room, HugePages); // a wish: a system without them goes on as before
    }

    [LibraryImport("libc", EntryPoint = "madvise")]
    private static partial int Advise(nint address, nint length, int advice);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint kept);

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial void SetOption(int option, int value);
}
