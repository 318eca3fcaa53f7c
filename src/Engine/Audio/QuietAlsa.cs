using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Audio;

/// <summary>Keeps the system's sound library from writing a page of its own errors where there is simply no sound card.</summary>
internal static unsafe partial class QuietAlsa
{
    private const string Library = "libasound.so.2";

    public static void Apply()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad(Library, out _))
            _ = SetErrorHandler(&Ignore);
    }

    [LibraryImport(Library, EntryPoint = "snd_lib_error_set_handler")]
    private static partial int SetErrorHandler(delegate* unmanaged[Cdecl]<void> handler);

    /// <remarks>The library passes a format string and variadic arguments. The caller cleans them up, so they may be left unread.</remarks>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore()
    {
    }
}
