using System.Diagnostics;

namespace Desktop.Tests;

/// <summary>Starts what was built together with this assembly.</summary>
internal static class Programs
{
    /// <summary>A program of the same build as this assembly.</summary>
    public static string Find(string project, string program)
        => Path.Join(Repository.PathOf(project), Path.GetRelativePath(Repository.PathOf("tests/Desktop.Tests"), AppContext.BaseDirectory), program);

    /// <summary>Starts a program where nobody sees and hears it.</summary>
    public static Process StartOnScreen(string program, string[] arguments, params (string Name, string Value)[] environment)
        => Start(Repository.PathOf("scripts/on_screen"), ["1280x720", program, .. arguments], environment);

    public static Process Start(string program, string[] arguments, params (string Name, string Value)[] environment)
    {
        ProcessStartInfo start = new(program, arguments) { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true };
        foreach ((string name, string value) in environment)
            start.Environment[name] = value;
        return Process.Start(start)!;
    }
}
