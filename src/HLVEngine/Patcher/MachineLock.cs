using System.Security.Cryptography;
using System.Text;

namespace HLVEngine.Patcher;

/// <summary>Keeps other threads and other games on this machine away from a folder until it is disposed of.</summary>
/// <remarks>The thread that has it can take it again.</remarks>
internal sealed class MachineLock : IDisposable
{
    /// <summary>Another game may have a long download before it, or wait for its player.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    private readonly Mutex _mutex;

    /// <summary>Waits until nobody else has it.</summary>
    /// <exception cref="IOException">Somebody has it for long.</exception>
    public MachineLock(string folder)
    {
        byte[] name = SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(folder)));
        _mutex = new(initiallyOwned: false, $"Global\\{Convert.ToHexStringLower(name)}");
        try
        {
            if (_mutex.WaitOne(Patience))
                return;
        }
        catch (AbandonedMutexException)
        {
            return; // another game was killed while it had the lock, which is ours now
        }
        _mutex.Dispose();
        throw new IOException($"another game is at work in {folder}");
    }

    public void Dispose()
    {
        _mutex.ReleaseMutex();
        _mutex.Dispose();
    }
}
