using System.Diagnostics;

namespace Engine.Assets;

/// <summary>Keeps other threads and other games away from a file or folder until it is disposed of.</summary>
/// <remarks>An empty file beside it stands for the lock: the system frees that also when a game is killed. A named mutex would kill the game when the disk is full.</remarks>
internal sealed class FileLock : IDisposable
{
    private const int WouldBlockOnLinux = 11, WouldBlockOnMac = 35;

    /// <summary>Windows refuses a file while it is being deleted, and also one that nobody may write.</summary>
    private const int MostRefusals = 25;

    /// <summary>Nobody needs so long to read and write a few files.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    private readonly FileStream _file;

    /// <summary>Waits until nobody else has it.</summary>
    /// <param name="path">What to keep the others away from.</param>
    /// <param name="onWait">Is called again and again while somebody else has it, for as long as it likes: it ends the waiting by an exception.</param>
    /// <exception cref="IOException">Somebody has it for long, or the disk refuses the file.</exception>
    public FileLock(string path, Action? onWait = null)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        long start = Stopwatch.GetTimestamp();
        for (int refusals = 0; ;)
        {
            try
            {
                _file = new(path + ".lock", FileMode.OpenOrCreate, FileAccess.Write, FileShare.None, bufferSize: 0, FileOptions.DeleteOnClose);
                return;
            }
            catch (IOException error) when (error.HResult is Retry.InUse or WouldBlockOnLinux or WouldBlockOnMac)
            {
                if (onWait is null && Stopwatch.GetElapsedTime(start) > Patience)
                    throw new IOException($"another game is at work in {path}", error);
            }
            catch (UnauthorizedAccessException) when (OperatingSystem.IsWindows() && ++refusals < MostRefusals) { }
            onWait?.Invoke();
            Thread.Sleep(20);
        }
    }

    public void Dispose() => _file.Dispose();
}
