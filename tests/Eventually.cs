using System.Diagnostics;

namespace Tests;

/// <summary>Waits for the thing itself, however long a busy machine takes for it.</summary>
internal static class Eventually
{
    /// <summary>Only ends a hang.</summary>
    public static readonly TimeSpan Limit = TimeSpan.FromMinutes(3);

    /// <param name="condition">Asked again and again; it may run a frame each time.</param>
    /// <param name="failure">What to say when it never becomes true.</param>
    public static void True(Func<bool> condition, string failure = "it never happens") => True(condition, () => failure);

    /// <inheritdoc cref="True(Func{bool}, string)"/>
    public static void True(Func<bool> condition, Func<string> failure)
    {
        long start = Stopwatch.GetTimestamp();
        while (!condition())
        {
            if (Stopwatch.GetElapsedTime(start) > Limit)
                Assert.Fail(failure());
            Thread.Sleep(1);
        }
    }

    /// <summary>Deletes a folder although other threads may still write there what they had begun.</summary>
    public static void Delete(string folder) => True(() =>
    {
        try
        {
            Directory.Delete(folder, recursive: true);
        }
        catch (IOException) // a new file has come meanwhile: once more
        {
        }
        return !Directory.Exists(folder);
    }, $"somebody goes on writing into {folder}");
}
