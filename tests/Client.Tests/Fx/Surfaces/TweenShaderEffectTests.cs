using Client.Fx.Surfaces;
using Client.Tests.Actors;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Tests.Fx.Surfaces;

public sealed class TweenShaderEffectTests : IDisposable
{
    private static readonly Shader Skin = Shader.FromSource("skin", """
        #pragma property _Hit float 0
        #pragma property _Alphabias float 0
        #pragma property _MainColor vector 1 1 1 1
        #pragma pass Color
        void main() { }
        """)!;

    private readonly ActorWorld _world = new();
    private readonly Material _shared = new(Skin);
    private readonly SkinnedMeshRenderer _renderer;

    public TweenShaderEffectTests()
    {
        _shared.SetFloat("_Hit", 0.25f);
        GameObject body = new("body");
        GameObject skin = new("skin");
        skin.Transform.SetParent(body.Transform);
        _renderer = skin.AddComponent<SkinnedMeshRenderer>();
        _renderer.SharedMaterial = _shared;
        _world.Scripts.Run("""
            body = GameObject.Find("body")
            white, red = Color.Color(1, 1, 1, 1), Color.Color(1, 0, 0, 1)
            """);
    }

    public void Dispose() => _world.Dispose();

    // Steps of a tenth of a second; after each the value of "_Hit" in tenths.
    [Theory]
    [InlineData("TweenShaderEffect.ChangeHit(body, 0.41, 1.85)", "6 10 14 18 2")]
    [InlineData("TweenShaderEffect.Begin(body, 1, 0, 0.25, 2, red, 1, red)", "20 20 2 2")]
    [InlineData("TweenShaderEffect.Begin(body, 1, 0.05, 0.25, 2, red, 1, red)", "20 20 2 2")] // the fade is shorter than a frame
    [InlineData("TweenShaderEffect.Begin(body, 1, 0, 0.45, 1, red, 1, red) TweenShaderEffect.Begin(body, 2, 0, 0.25, 2, red, 1, red)", "20 20 10 10 2")]
    [InlineData("TweenShaderEffect.Begin(body, 1, 0, 0.25, 1, red, 1, red) TweenShaderEffect.Begin(body, 2, 0, 0.35, 2, red, 1, red)", "20 20 20 2")]
    [InlineData("TweenShaderEffect.Begin(body, 1, 0, 9, 1, red, 1, red) TweenShaderEffect.Begin(body, 1, 0, 0.15, 2, red, 1, red)", "20 2")]
    [InlineData("TweenShaderEffect.Begin(body, 1, 0, 0.35, 1, red, 1, red) TweenShaderEffect.ChangeHit(body, 0, 1.5)", "10 10 10 2")]
    [InlineData("TweenShaderEffect.Begin_2(body, 1, 0, 0.35, -1) TweenShaderEffect.ChangeHit(body, 0, 1.5)", "2 2 2 2")] // no flash is left behind
    [InlineData("TweenShaderEffect.Begin(body, 1, 0, 9, 1, red, 1, red) TweenShaderEffect.ChangeColorData(body, 1, 2, red, 1, red)", "20 20")]
    [InlineData("TweenShaderEffect.Begin(body, 1, 0, 9, 1, red, 1, red) TweenShaderEffect.Stop(body, 2) TweenShaderEffect.Stop(body, 1)", "2 2")]
    [InlineData("TweenShaderEffect.Begin(body, 1, 0, 9, 1, red, 1, red) body:SetActive(false) body:SetActive(true)", "2 2")]
    [InlineData("TweenShaderEffect.Begin(body, 1, 0, 9, 1, red, 1, red) body:GetComponent('TweenShaderEffect'):Destroy()", "2 2")]
    public void LastRequestShowsAndTheActorsOwnLookComesBack(string script, string expected)
    {
        _world.Scripts.Run(script);
        List<int> seen = [];
        for (int i = 0; i < expected.Split(' ').Length; i++)
        {
            _world.Run(0.1f);
            seen.Add((int)(_renderer.SharedMaterial!.GetFloat("_Hit") * 10f + 0.05f));
        }
        Assert.Equal(expected, string.Join(' ', seen));
        Assert.Equal(0.25f, _shared.GetFloat("_Hit"));
    }

    [Fact]
    public void ReplacedMaterialsAndNewValuesAreKept()
    {
        _world.Scripts.Run("TweenShaderEffect.Begin(body, 1, 0, 0.25, 2, red, 1, red)");
        Material old = _renderer.SharedMaterial!;
        Material dress = new(Skin) { Name = "dress" };
        dress.SetColor("_MainColor", Color.Green);
        _renderer.SharedMaterial = dress;
        _world.Scripts.Run("TweenShaderEffect.ChangeHit(body, 0, 2)");
        Assert.Equal((0.25f, 2f), (old.GetFloat("_Hit"), _renderer.SharedMaterial!.GetFloat("_Hit")));
        _renderer.Material!.SetColor("_MainColor", Color.Blue);
        _world.Scripts.Run("TweenShaderEffect.ReSaveAll(body)");
        _world.Run(0.1f, frames: 4);
        Assert.Equal((0f, Color.Blue), (_renderer.SharedMaterial.GetFloat("_Hit"), _renderer.SharedMaterial.GetColor("_MainColor")));
    }

    [Fact]
    public void TintThatBeginsInAFlashDoesNotKeepIt()
    {
        _world.Scripts.Run("VXTweenBeHurtEffect.Begin(body, 0.25, 0.5, 4)");
        _world.Run(0.1f, frames: 2);
        _world.Scripts.Run("TweenShaderEffect.Begin(body, 1, 0, 0.35, 2, red, 1, red)");
        _world.Run(0.1f, frames: 6);
        Assert.Equal(0.5f, _renderer.SharedMaterial!.GetFloat("_Hit"));
    }

    [Fact]
    public void WhatIsGoneOrNeverAskedIsLeftAlone()
    {
        _world.Scripts.Run("""
            TweenShaderEffect.Stop(body, 1)
            TweenShaderEffect.ReSaveAll(body)
            TweenShaderEffect.ChangeColorData(body, 1, 1, nil, 1, nil)
            assert(TweenShaderEffect.ChangeHit(nil, 1, 1) == nil and not body:GetComponent("TweenShaderEffect"))
            GameUtil.AddTweenShaderEffect(body)
            GameUtil.AddTweenShaderEffect(body)
            assert(#body:GetComponents("TweenShaderEffect") == 1)
            body:Destroy()
            GameUtil.AddTweenShaderEffect(body)
            """);
    }
}
