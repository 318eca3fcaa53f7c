using System.Reflection;

namespace Desktop;

/// <summary>What only developers open. It stays in the folder where it is built, so that it never goes to players.</summary>
internal static class DeveloperTools
{
    /// <exception cref="FileNotFoundException">This is no developer's machine.</exception>
    public static Assembly Load()
    {
        string program = AppContext.BaseDirectory, project = Path.Join(program, "../../..");
        string file = Path.GetFullPath(Path.Join(project, "../Tools", Path.GetRelativePath(project, program), "Tools.dll"));
        return File.Exists(file) ? Assembly.LoadFrom(file) : throw new FileNotFoundException($"stages are for developers, who have {file}");
    }
}
