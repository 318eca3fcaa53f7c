using System.Diagnostics;

namespace Engine.Assets;

/// <summary>For what Windows refuses while anybody has a file or folder open, such as a virus scanner or another game.</summary>
internal static class Retry
{
    /// <summary>Seconds. A scanner needs some for a large file; a frame can't wait that long.</summary>
    public const float LongPatience = 10f, ShortPatience = 0.5f;

    /// <summary>How Windows says that somebody else has a file.</summary>
    public const int InUse = unchecked((int)0x80070020);

    private const int Denied = unchecked((int)0x80070005), Locked = unchecked((int)0x80070021), Mapped = unchecked((int)0x800704C8);

    /// <param name="step">Is taken again and again while Windows refuses it.</param>
    /// <param name="patience">Seconds after which the refusal stands.</param>
    public static void WhileInUse(Action step, float patience)
    {
        long start = Stopwatch.GetTimestamp();
        while (true)
        {
            try
            {
                step();
                return;
            }
            catch (Exception error) when (IsRefusal(error) && Stopwatch.GetElapsedTime(start).TotalSeconds < patience)
            {
                Thread.Sleep(1);
            }
        }
    }

    /// <summary>Whether somebody may have had the file or folder open. Windows also denies access to what nobody may change.</summary>
    public static bool IsRefusal(Exception error)
        => error.HResult is InUse or Locked or Mapped || (error.HResult == Denied && OperatingSystem.IsWindows());
}
