using Client.Fx.Surfaces;
using Client.Skills.Acts;
using Client.Skills.Units;
using Client.Tests.Res;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Tests.Skills.Acts.Events;

public sealed class SurfaceEventTests : IDisposable
{
    private readonly ResourceWorld _world = new();
    private readonly SkillPreviewActorBuilder _unit;
    private readonly Renderer _coat, _hat;
    private readonly Material _wool = new(Shader.Find("Engine/Lit")!) { Name = "wool" };

    public SurfaceEventTests()
    {
        foreach (string name in (string[])["iron", "gold"])
            _world.Write($"arts/skill/{name}.material.qvrext", $"{name}.material.json", """{ "shader": "Engine/Lit" }""");
        GameObject body = new("body");
        (_coat, _hat) = (AddPart("coat"), AddPart("hat"));
        _hat.GameObject.SetActive(false);
        _unit = new(body);

        Renderer AddPart(string name)
        {
            Renderer part = new GameObject(name).AddComponent<SkinnedMeshRenderer>();
            part.Transform.SetParent(body.Transform);
            part.SharedMaterial = _wool;
            return part;
        }
    }

    public void Dispose() => _world.Dispose();

    // What coat and hat are made of: at first, after the time of the record, and at the end of the act.
    [Theory]
    [InlineData(0.1f, false, "iron gold", "wool wool")]
    [InlineData(9f, false, "iron gold", "iron gold")]
    [InlineData(9f, true, "iron gold", "wool wool")]
    public void PartsAreOfAnotherMaterialForAWhile(float duration, bool isReleased, string first, string later)
    {
        Material own = _coat.Material!;
        _unit.InitSkillAct(SkillActionJson.Parse($$$"""
            2
            11
            {"Duration":{{{duration}}},"Materials":[{"Render":"coat","Material":"gold"},{"Render":"coat","Material":"iron"},{"Render":"hat","Material":"gold"},{"Render":"nose","Material":"iron"}]}
            """.ReplaceLineEndings("\n")));
        _world.RunFrames(2);
        Assert.Equal(first, Materials());
        if (isReleased)
            _unit.GetSkillAct()!.DestroyNow();
        else
            _world.RunFrames(10);
        Assert.Equal(later, Materials());
        _world.RunFrames(120);
        Assert.Equal("wool wool", Materials());
        Assert.Same(own, _coat.Material); // whoever holds it still changes the coat
    }

    [Fact]
    public void ImagesAreLeftBehindByWhoCan()
    {
        const string act = "1\n16\n{\"Interval\":0.05,\"FadeTime\":0.3}";
        _unit.InitSkillAct(SkillActionJson.Parse(act));
        _world.RunFrames(5);
        _unit.GetModelObject().AddComponent<CanYing>();
        _unit.InitSkillAct(SkillActionJson.Parse(act));
        _world.RunFrames(5);
        Assert.NotEmpty(GameObject.FindAll<FadeInOut>());
    }

    private string Materials() => $"{Short(_coat)} {Short(_hat)}";

    private static string Short(Renderer part) => part.SharedMaterial!.Name.Split('/')[^1].Split('.')[0];
}
