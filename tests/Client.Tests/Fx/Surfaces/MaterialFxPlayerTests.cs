using Client.Fx.Surfaces;
using Client.Tests.Actors;
using Engine.Animation;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Tests.Fx.Surfaces;

public sealed class MaterialFxPlayerTests : IDisposable
{
    private static readonly Shader Skin = Shader.FromSource("skin", """
        #pragma property _RimColor vector 0 0 1 1
        #pragma property _RimDiffuse float 0.5
        #pragma property _Roughness float 0.75
        #pragma pass Color
        void main() { }
        """)!;

    private readonly ActorWorld _world = new();
    private readonly Material _shared = new(Skin);
    private readonly MeshRenderer _renderer;

    public MaterialFxPlayerTests()
    {
        ComponentTypes.Add(typeof(MaterialParameters).Assembly);
        _renderer = new GameObject("model").AddComponent<MeshRenderer>();
        _renderer.SharedMaterial = _shared;
        GameObject player = new("player");
        player.Transform.SetParent(_renderer.Transform);
        player.AddComponent<MaterialFxPlayer>();
        AddEffect("glow", seconds: 0.35f, rim: 1f, roughness: null, mode: 0);
        AddEffect("shine", seconds: 0.65f, rim: 2f, roughness: 0f, mode: 0);
        AddEffect("alone", seconds: 0.25f, rim: 3f, roughness: null, mode: 1);
        _world.Scripts.Run("""
            player = GameObject.Find("player"):GetComponent("MaterialFxPlayer")
            function fx(name) return GameObject.Find(name):GetComponent("MaterialFxV2") end
            """);
    }

    public void Dispose() => _world.Dispose();

    // Steps of a tenth of a second; after each "_RimDiffuse" and "_Roughness", as a digit for each quarter.
    [Theory]
    [InlineData("player:Play(fx('glow'))", "43 43 43 23 23")]
    [InlineData("player:Play(fx('shine')) player:Play(fx('glow'))", "40 40 40 40 80 80 23")] // the glow covers the shine
    [InlineData("player:Play(fx('shine')) player:Play(fx('alone'))", "C3 C3 23")]
    [InlineData("player:Play(fx('glow')) player:Play(fx('shine')) player:Stop(fx('shine'))", "43 43 43 23")]
    [InlineData("player:Play(fx('glow')) player:Stop(nil)", "23 23")]
    [InlineData("player:Play(fx('glow')) player:Destroy()", "23 23")]
    [InlineData("player:Play(fx('glow')) player.GameObject:SetActive(false)", "23 23")]
    public void EffectsCoverEachOtherAndLeaveNothingBehind(string script, string expected)
    {
        _world.Scripts.Run(script);
        List<string> seen = [];
        for (int i = 0; i < expected.Split(' ').Length; i++)
        {
            _world.Run(0.1f);
            Material material = _renderer.SharedMaterial!;
            seen.Add($"{(int)(material.GetFloat("_RimDiffuse") * 4f):X}{(int)(material.GetFloat("_Roughness") * 4f)}");
        }
        Assert.Equal(expected, string.Join(' ', seen));
        Assert.Equal(0.5f, _shared.GetFloat("_RimDiffuse"));
    }

    [Fact]
    public void WhatOthersChangeStays()
    {
        _world.Scripts.Run("player:Play(fx('glow'))");
        _world.Run(0.5f, frames: 2);
        _renderer.Material!.SetFloat("_RimDiffuse", 0.25f);
        _world.Scripts.Run("player:Play(fx('glow'))");
        _renderer.Material!.SetFloat("_Roughness", 1f);
        _world.Run(0.5f, frames: 2);
        Assert.Equal((0.25f, 1f), (_renderer.Material.GetFloat("_RimDiffuse"), _renderer.Material.GetFloat("_Roughness")));

        Material old = _renderer.Material;
        _world.Scripts.Run("player:Play(fx('glow'))");
        _renderer.SharedMaterial = new(Skin);
        _world.Scripts.Run("player:OnModelChanged() player:Play(fx('alone'))");
        _world.Run(0.1f);
        Assert.Equal((0.25f, 3f), (old.GetFloat("_RimDiffuse"), _renderer.SharedMaterial.GetFloat("_RimDiffuse")));
    }

    private static void AddEffect(string name, float seconds, float rim, float? roughness, int mode)
    {
        MaterialFxV2 effect = new GameObject(name).AddComponent<MaterialFxV2>();
        List<ClipTrack> tracks = [Track("_RimDiffuse", rim)];
        if (roughness is { } value)
            tracks.Add(Track("_Roughness", value));
        effect.mode = mode;
        effect.clip = new() { Name = "clip", Length = seconds, Tracks = tracks };
        effect.propertyNames = [.. tracks.Select(track => track.Member)];
    }

    private static ClipTrack Track(string member, float value)
        => new() { Component = nameof(MaterialParameters), Member = member, Frames = [new(value)] };
}
