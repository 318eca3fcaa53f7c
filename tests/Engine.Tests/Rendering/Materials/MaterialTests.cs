using System.Text;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Engine.Tests.Rendering.Materials;

public sealed class MaterialTests : IDisposable
{
    private const string Source = """
        #pragma queue 2450
        #pragma keywords GREY RIM
        #pragma property _Color vector 1 0.5 0 1
        #pragma property _MainTex texture black
        #pragma pass
        void main() { }
        """;

    private readonly World _world = new();
    private readonly Shader _shader = Shader.FromSource("Test", Source)!;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void MaterialAnswersWithItsOwnValuesThenTheShaders()
    {
        Material material = new(_shader);
        Assert.Equal(new Color(1f, 0.5f, 0f), material.Color);
        Assert.Equal(2450, material.RenderQueue);
        Assert.Null(material.MainTexture);
        Assert.True(material.HasProperty("_Color"));

        material.SetFloat("_Unknown", 3f); // silent
        Assert.False(material.HasProperty("_Unknown"));
        material.MainTextureOffset = new(0.25f, 0f);
        Assert.Equal(Vector2.One, material.MainTextureScale);
        Assert.Equal(new Vector2(0.25f, 0f), new Material(material).MainTextureOffset);
    }

    [Fact]
    public void OwnMaterialIsACopyThatOtherRenderersDontSee()
    {
        Material shared = new(_shader) { Color = Color.White };
        MeshRenderer first = new GameObject().AddComponent<MeshRenderer>(), second = new GameObject().AddComponent<MeshRenderer>();
        first.SharedMaterial = second.SharedMaterial = shared;
        first.Material!.Color = Color.Red;
        Assert.Equal(Color.White, second.SharedMaterial.Color);
        Assert.Same(first.Material, first.SharedMaterial);
        first.SharedMaterial = shared;
        Assert.Same(shared, first.SharedMaterial);
    }

    [Fact]
    public void ValuesSwitchKeywordsOn()
    {
        Shader shader = Shader.FromSource("Test", $"#pragma switch LIT _Glow _Tint\n#pragma switch PICTURE _MainTex\n#pragma property _Glow float 0\n#pragma property _Tint vector 0 0 0 1\n{Source}")!;
        Material material = new(shader);
        Assert.Equal(0ul, material.KeywordBits);
        material.SetFloat("_Glow", 0.5f);
        Assert.Equal(1ul, material.KeywordBits);
        material.SetFloat("_Glow", 0f);
        material.MainTexture = Engine.Rendering.Textures.Texture2D.White;
        Assert.Equal(2ul, material.KeywordBits);
        material.SetColor("_Tint", Color.Red);
        Assert.Equal(3ul, new Material(material).KeywordBits);
    }

    [Theory]
    [InlineData("#pragma switch LIT _Missing")]
    [InlineData("#pragma qeue 3000")]
    [InlineData("#pragma blend One")]
    [InlineData("#pragma property _X float abc")]
    [InlineData("#include \"nowhere\"")]
    public void DamagedShaderGivesNone(string line) => Assert.Null(Shader.FromSource("Test", $"{line}\n{Source}"));

    [Fact]
    public void CommentsInAnyLanguageReachNoCompiler()
        => Assert.All(Shader.FromSource("Test", $"// 5 m²\n{Source} // 光")!.Passes, pass => Assert.True(Ascii.IsValid(pass.Source)));

    [Fact]
    public void FilesThatIncludeEachOtherAreRefused()
        => Assert.Throws<InvalidDataException>(() => ShaderFile.Read("a", "#include \"b\"", name => name == "b" ? "#include \"a\"" : "#include \"b\""));
}
