/*
 * Compares component classes with the names that source and content files use. One test lists
 * concrete components that none of the searched files name; the other lists names in Lua files
 * that ComponentTypeTable does not know. Both read files as plain text through Files and a
 * generated regular expression, so a match inside a comment counts as a use as well.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Tools.Stages;

namespace Client.Tests;

/// <summary>Whatever files can name is at work somewhere: in the sample game, or on a stage for developers.</summary>
public sealed partial class ShownComponentsTests
{
    [Fact]
    public void EachComponentStandsInContentOrIsAddedByTheProgram()
    {
        IEnumerable<string> seen =
            from file in new[] { "content", "src/Engine", "src/Client", "src/Bindings", "src/Tools", "src/Packer" }.SelectMany(Files)
            from Match use in Use().Matches(File.ReadAllText(file))
            select use.Groups["name"].Value;
        // One type stands for its whole assembly. Only the short name is compared, so classes of
        // the same name in two namespaces cover each other.
        IEnumerable<string> classes =
            from assembly in new[] { typeof(Component).Assembly, typeof(global::Client.App.EntryPoint).Assembly, typeof(StageOpener).Assembly }
            from type in assembly.GetTypes()
            where type.IsAssignableTo(typeof(Component)) && !type.IsAbstract && !IsOnlyAName(type)
            select type.Name;
        string unseen = string.Join(", ", classes.Except(seen));
        Assert.True(unseen.Length == 0, $"Nothing shows {unseen}: put it into a scene or template of content/, or onto a stage for developers (docs/content.md).");
    }

    [Fact]
    public void ComponentsThatScriptsNameAreForThem()
    {
        Bindings.BoundClasses.Install();
        IEnumerable<string> unknown =
            from file in Files("content")
            where file.EndsWith(".lua")
            from Match use in InScripts().Matches(File.ReadAllText(file))
            where global::Client.Lua.ComponentTypeTable.Find(use.Groups["name"].Value) is null
            select $"{Path.GetFileName(file)}: {use.Groups["name"].Value}";
        Assert.Equal("", string.Join(", ", unknown)); // misspelt, or without [ForScripts]
    }

    /// <summary>
    /// Exempts direct children of ScriptComponent that declare nothing but constructors; a single
    /// field or method ends the exemption.
    /// </summary>
    private static bool IsOnlyAName(Type type)
        => type.BaseType == typeof(ScriptComponent) && type.GetTypeInfo().DeclaredMembers.All(member => member is ConstructorInfo);

    private static IEnumerable<string> Files(string folder)
        => Directory.GetFiles(Repository.PathOf(folder), "*.*", SearchOption.AllDirectories).Where(file => Path.GetExtension(file) is ".json" or ".lua" or ".cs");

    /// <summary>
    /// Both alternatives fill the same group. The name stops at a dot, so typeof(A.B) yields A, not
    /// B.
    /// </summary>
    [GeneratedRegex("""(?:"(?:type|class)": "|(?:Component|Box|Mark)\(\s*"|(?:Add\w*|Singleton|OverheadTexts|Channel)<|typeof\()(?<name>\w+)|\b(?<name>\w+)\.Begin\(""")]
    private static partial Regex Use();

    /// <summary>
    /// Matches GetComponent("X") and part(object, "X"); a name held in a variable is not seen.
    /// </summary>
    [GeneratedRegex("""Component\w*\(\s*"(?<name>\w+)"|part\([^()]*,\s*"(?<name>\w+)"\)""")]
    private static partial Regex InScripts();
}
