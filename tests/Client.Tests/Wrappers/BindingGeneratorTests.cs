using Bindings.Generator;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;

namespace Client.Tests.Wrappers;

/// <summary>What the build writes for marked classes, and what it says when scripts can't have them.</summary>
public sealed class BindingGeneratorTests
{
    private static readonly MetadataReference[] References = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
        .Select(path => MetadataReference.CreateFromFile(path)).ToArray();

    [Theory]
    [InlineData("public System.Span<int> Numbers => default;", "Numbers (Span<int>)")]
    [InlineData("public void Fill(int count, System.IO.Stream stream) { }", "Fill (Stream)")]
    [InlineData("public void Fill<T>() { }", "Fill (generic)")]
    [InlineData("public event System.Action<System.IO.Stream> Filled;", "Filled (Action<Stream>)")]
    [InlineData("public int this[int place] => 0;", "this[] (an indexer)")]
    [InlineData("public class Room { [ForScripts] public class Lamp { } }", "'Lamp' is the name of Sample.Lamp and Sample.Lamp.Room.Lamp")]
    [InlineData("[NotForScripts] public System.Span<int> Numbers => default;", "")]
    [InlineData("public void Fill(System.IO.Stream stream) { } [NotForScripts] public class Stream { }", "Fill (Stream)")]
    [InlineData("public int Fill(int[][] rows, System.Func<string, int> count, ref int number, params string[] names) => 0;", "")]
    public void MemberThatScriptsDontGetIsNamed(string member, string message)
    {
        GeneratorDriverRunResult result = CSharpGeneratorDriver.Create(new BindingGenerator()).RunGenerators(Compile(member)).GetRunResult();
        string said = string.Join('\n', result.Diagnostics.Select(problem => problem.GetMessage()));
        if (message.Length == 0)
            Assert.Empty(said);
        else
            Assert.Contains(message, said);
    }

    [Theory]
    [InlineData("void Hum() { }", "Scripts can't call Hum: it isn't static")]
    [InlineData("static void Hum<T>() { }", "Scripts can't call Hum: it is generic")]
    [InlineData("static System.Span<int> Hum() => default;", "Scripts can't call Hum: the result is a System.Span<int>, which can't cross to them")]
    [InlineData("static void Hum() { } [Client.Lua.ScriptFunction] static void Hum(int loud) { }", "Scripts can't call Hum: Sample.Songs has another function of that name for them")]
    [InlineData("static void Hum() { } public static void Sing() { }", "Scripts can't call Sing: it lacks the mark [ScriptFunction]. What isn't for them is internal")]
    [InlineData("static void Hum() { } class Light : Engine.Scene.Component { }", "Files and scripts can't tell Engine.Rendering.Lighting.Light and Sample.Songs.Light apart. Rename one.")]
    public void MistakeIsNamedWhereItStands(string function, string message)
    {
        Compilation compilation = CSharpCompilation.Create("Client.Tests", // which may see the client's insides
            [CSharpSyntaxTree.ParseText($"namespace Sample; public static partial class Songs {{ [Client.Lua.ScriptFunction] {function} }}")],
            References.Where(reference => !reference.Display!.EndsWith("Client.Tests.dll")));
        Diagnostic problem = Assert.Single(CSharpGeneratorDriver.Create(new FunctionGenerator(), new ComponentNames())
            .RunGenerators(compilation).GetRunResult().Diagnostics);
        Assert.Equal((message, true), (problem.GetMessage(), problem.Location.IsInSource));
    }

    [Theory]
    [InlineData("public void Light(System.Action<int> done) { }", "BoundClasses.g.cs LampWrap.g.cs ScriptCallbacks.g.cs")]
    [InlineData("public string Brightness => null;", "LampWrap.g.cs")]
    [InlineData("private int _watts;", "")]
    public void ChangedClassIsWrittenAnew(string member, string files)
    {
        const string Before = "public byte Brightness => 1;";
        GeneratorDriver driver = CSharpGeneratorDriver.Create(new BindingGenerator()).RunGenerators(Compile(Before));
        Dictionary<string, SourceText> old = Texts(driver);
        driver = driver.RunGenerators(Compile(member.Contains("Brightness") ? member : Before + member));
        Assert.Equal(files, string.Join(' ', Texts(driver).Where(file => old[file.Key] != file.Value).Select(file => file.Key).Order()));

        // A file that wasn't written again keeps its text object.
        static Dictionary<string, SourceText> Texts(GeneratorDriver driver)
            => driver.GetRunResult().Results[0].GeneratedSources.ToDictionary(file => file.HintName, file => file.SourceText);
    }

    private static CSharpCompilation Compile(string member) => CSharpCompilation.Create("Sample", [CSharpSyntaxTree.ParseText($$"""
        using Engine.Scene;
        namespace Sample
        {
            [ForScripts] public class Lamp { {{member}} }
            [ForScripts] public class Torch { public void Light(System.Action<string> done) { } }
        }
        [Bindings.BindAssemblyOf(typeof(Sample.Lamp))]
        public sealed partial class BoundClasses;
        """)], References);
}
