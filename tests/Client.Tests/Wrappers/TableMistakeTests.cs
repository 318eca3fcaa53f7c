using Bindings.Generator;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;

namespace Client.Tests.Wrappers;

/// <summary>What the build says when classes can't be bound as the table wants.</summary>
public sealed class TableMistakeTests
{
    [Theory]
    [InlineData("public System.Span<int> Numbers => default;", "Numbers (Span<int>)")]
    [InlineData("public void Fill(int count, System.IO.Stream stream) { }", "Fill (Stream)")]
    [InlineData("public void Fill<T>() { }", "Fill (generic)")]
    [InlineData("public event System.Action<System.IO.Stream> Filled;", "Filled (Action<Stream>)")]
    [InlineData("public int this[int place] => 0;", "this[] (an indexer)")]
    [InlineData("public class Room { [Engine.Scene.ForScripts] public class Lamp { } }", "'Lamp' is the name of Sample.Lamp and Sample.Lamp.Room.Lamp")]
    [InlineData("[Engine.Scene.NotForScripts] public System.Span<int> Numbers => default;", "")]
    [InlineData("public void Fill(System.IO.Stream stream) { } [Engine.Scene.NotForScripts] public class Stream { }", "Fill (Stream)")]
    [InlineData("public int Fill(int[][] rows, System.Func<string, int> count, ref int number, params string[] names) => 0;", "")]
    public void MemberThatScriptsDontGetIsNamed(string member, string message)
    {
        string table = $$"""
            namespace Sample
            {
                [Engine.Scene.ForScripts] public class Lamp { {{member}} }
            }
            [Bindings.BindAssemblyOf(typeof(Sample.Lamp))]
            public sealed partial class BoundClasses;
            """;
        IEnumerable<string> assemblies = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator);
        CSharpCompilation compilation = CSharpCompilation.Create(
            "Sample", [CSharpSyntaxTree.ParseText(table)], assemblies.Select(path => MetadataReference.CreateFromFile(path)));
        GeneratorDriverRunResult result = CSharpGeneratorDriver.Create(new BindingGenerator()).RunGenerators(compilation).GetRunResult();
        string said = string.Join('\n', result.Diagnostics.Select(problem => problem.GetMessage()));
        if (message.Length == 0)
            Assert.Empty(said);
        else
            Assert.Contains(message, said);
    }
}
