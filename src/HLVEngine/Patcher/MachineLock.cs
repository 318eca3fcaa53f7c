using System.Security.Cryptography;
using System.Text;

namespace HLVEngine.Patcher;

/// <summary>Keeps other threads and other games on this machine away from a folder until it is disposed of.</summary>
/// <remarks>The thread that has it can take it again.</remarks>
internal sealed class MachineLock : IDisposable
{
    private readonly Mutex _mutex;

    /// <summary>Waits until nobody else has it.</summary>
    public MachineLock(string folder)
    {
        byte[] name = SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(folder)));
        _mutex = new(initiallyOwned: false, $"Global\\{Convert.ToHexStringLower(name)}");
        try
        {
            _mutex.WaitOne();
        }
        catch (AbandonedMutexException)
        {
            // Another game was killed while it had the lock, which is ours now.
        }
    }

    public void Dispose()
    {
        _mutex.ReleaseMutex();
        _mutex.Dispose();
    }
}
