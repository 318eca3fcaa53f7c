using System.Diagnostics;

namespace HLVEngine.Patcher;

/// <summary>Keeps other threads and other games away from a folder until it is disposed of.</summary>
/// <remarks>An empty file beside the folder stands for it: the system frees that also when a game is killed. A named mutex would kill the game when the disk is full.</remarks>
internal sealed class FolderLock : IDisposable
{
    private const int InUseOnWindows = unchecked((int)0x80070020), WouldBlock = 11; // the last one on Linux

    /// <summary>Another game may have a long download before it, or wait for its player.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    private readonly FileStream _file;

    /// <summary>Waits until nobody else has it.</summary>
    /// <exception cref="IOException">Somebody has it for long, or the disk refuses the file.</exception>
    public FolderLock(string folder)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(folder))!);
        long start = Stopwatch.GetTimestamp();
        while (true)
        {
            try
            {
                _file = new(folder + ".lock", FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
                return;
            }
            catch (IOException error) when (error.HResult is InUseOnWindows or WouldBlock)
            {
                if (Stopwatch.GetElapsedTime(start) > Patience)
                    throw new IOException($"another game is at work in {folder}", error);
                Thread.Sleep(20);
            }
        }
    }

    public void Dispose() => _file.Dispose();
}
