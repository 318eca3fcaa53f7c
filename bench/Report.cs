using System.Diagnostics;

namespace Bench;

/// <summary>Measures actions and prints a line for each.</summary>
public sealed class Report
{
    private const double SecondsEach = 0.4;

    /// <summary>Prints what one operation costs: the best of several rounds, since disturbances only ever add time.</summary>
    /// <param name="name">What is measured.</param>
    /// <param name="aim">What it should cost, or empty.</param>
    /// <param name="operations">How many operations one call of the action does.</param>
    /// <param name="action">The work.</param>
    public void Time(string name, string aim, int operations, Action action)
    {
        (double best, long allocated) = Measure(operations, action);
        Print(name, Format(best), aim, $"{allocated:N0} B");
    }

    /// <summary>Prints how much gets done in a second.</summary>
    /// <param name="name">What is measured.</param>
    /// <param name="unit">What is counted.</param>
    /// <param name="aim">How many of them there should be.</param>
    /// <param name="amount">How many one call of the action does.</param>
    /// <param name="action">The work.</param>
    public void Rate(string name, string unit, int aim, int amount, Action action)
        => Print(name, $"{1e9 / Measure(amount, action).Nanoseconds:N0} {unit}/s", $"{aim:N0} {unit}/s");

    /// <summary>Prints how many times the work our way is of a plain one: processor time of all threads.</summary>
    /// <remarks>Both take turns, so that whatever else the machine does meets both.</remarks>
    /// <param name="name">What is done.</param>
    /// <param name="times">How often to do it before the other has its turn.</param>
    /// <param name="ours">The work, done by the engine.</param>
    /// <param name="plain">The same by what it stands on.</param>
    public void Compare(string name, int times, Action ours, Action plain)
    {
        const int Rounds = 40;
        const float WarmUp = 1.5f; // seconds until the runtime has compiled for good what it runs often
        List<(double Ratio, double Ours)> rounds = [];
        for (Stopwatch all = Stopwatch.StartNew(); rounds.Count < Rounds;)
        {
            bool isWarm = all.Elapsed.TotalSeconds > WarmUp;
            (double oursTime, double plainTime) = (SecondsFor(times, ours), SecondsFor(times, plain));
            if (isWarm)
                rounds.Add((oursTime / plainTime, oursTime));
        }
        rounds.Sort();
        (double ratio, double oursUsual) = rounds[Rounds / 2];
        Print(name, $"{ratio:0.00} x", memory: $"{Format(oursUsual * 1e9)}");
    }

    /// <summary>Prints a value measured elsewhere.</summary>
    public void Print(string name, string value, string aim = "", string memory = "")
        => Console.WriteLine($"{name,-58}{value,12}{memory,12}   {(aim.Length == 0 ? "" : "aim " + aim)}");

    private static (double Nanoseconds, long Allocated) Measure(int operations, Action action)
    {
        Stopwatch warmUp = Stopwatch.StartNew();
        int calls = 0;
        while (warmUp.Elapsed.TotalSeconds < SecondsEach || calls < 3)
        {
            action();
            calls++;
        }
        double best = double.MaxValue;
        long allocated = 0;
        Stopwatch all = Stopwatch.StartNew();
        for (int round = 0; round < 3 || all.Elapsed.TotalSeconds < SecondsEach; round++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            long start = Stopwatch.GetTimestamp();
            action();
            best = Math.Min(best, (Stopwatch.GetTimestamp() - start) * 1e9 / Stopwatch.Frequency / operations);
            allocated = (GC.GetAllocatedBytesForCurrentThread() - before) / operations;
        }
        return (best, allocated);
    }

    private static double SecondsFor(int times, Action action)
    {
        TimeSpan start = Environment.CpuUsage.TotalTime;
        for (int i = 0; i < times; i++)
            action();
        return (Environment.CpuUsage.TotalTime - start).TotalSeconds / times;
    }

    private static string Format(double nanoseconds) => nanoseconds switch
    {
        < 10_000 => $"{nanoseconds:0.0} ns",
        < 10_000_000 => $"{nanoseconds / 1_000:0.0} us",
        _ => $"{nanoseconds / 1_000_000:0.0} ms",
    };
}
