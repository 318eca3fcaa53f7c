using Client.Core;
using Client.Worlds.Encounters;
using Engine.Collisions;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Tests.Worlds.Encounters;

public sealed class EncounterTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void WallTurnsTransparentAndOpaqueAgain()
    {
        Shader shader = Shader.FromSource("wall", """
            #pragma queue 2450
            #pragma property _DissolveFactor float 0
            #pragma pass Color
            """)!;
        Material shared = new(shader);
        (BoxCollider wall, MeshRenderer renderer) = Wall(shared);
        PhyColliderTriger trigger = new GameObject("volume").AddComponent<PhyColliderTriger>();
        trigger.OnTriggerEnter(wall);
        Run(40);
        Assert.Equal((1f, RenderQueue.Transparent, 5), (Factor(), renderer.Material!.RenderQueue, renderer.Material.GetInt("_SrcBlend")));
        trigger.OnTriggerExit(wall);
        Run(5);
        trigger.OnTriggerEnter(wall); // back before it was opaque
        trigger.OnTriggerExit(wall);
        Run(30);
        Assert.Equal(0.2f, Factor(), 3);
        Assert.True(renderer.Material.IsKeywordEnabled("ENABLE_TRANSDISSOLVE"));
        Run(60);
        AssertOpaque();
        trigger.OnTriggerEnter(wall);
        trigger.GameObject.SetActive(false);
        AssertOpaque();

        trigger.GameObject.SetActive(true);
        PhyColliderTriger other = new GameObject("volume").AddComponent<PhyColliderTriger>(); // overlaps it
        foreach ((PhyColliderTriger left, PhyColliderTriger stays) in (ReadOnlySpan<(PhyColliderTriger, PhyColliderTriger)>)[(trigger, other), (other, trigger)])
        {
            trigger.OnTriggerEnter(wall);
            Run(10);
            other.OnTriggerEnter(wall);
            left.OnTriggerExit(wall);
            Run(90);
            Assert.Equal((1f, RenderQueue.Transparent), (Factor(), renderer.Material.RenderQueue));
            stays.OnTriggerExit(wall);
            Run(90);
            AssertOpaque();
        }
        trigger.OnTriggerEnter(wall);
        trigger.OnTriggerExit(wall);
        Run(5);
        other.OnTriggerEnter(wall); // while it turned opaque again
        Run(90);
        Assert.Equal(1f, Factor());
        other.OnTriggerExit(wall);
        Run(90);
        AssertOpaque();
        Assert.False(shared.IsKeywordEnabled("_ALPHATEST_ON")); // others with this material never changed

        float Factor() => renderer.Material!.GetFloat("_DissolveFactor");

        void AssertOpaque()
        {
            Material material = renderer.Material!;
            Assert.Equal((2450, 1, 0), (material.RenderQueue, material.GetInt("_SrcBlend"), material.GetInt("_DstBlend")));
            Assert.False(material.IsKeywordEnabled("ENABLE_TRANSDISSOLVE"));
            Assert.True(material.IsKeywordEnabled("_ALPHATEST_ON"));
        }
    }

    [Fact]
    public void EachTouchBeforeTheNextLeavingGetsAnEffectOfItsOwn()
    {
        GameObject effect = new("effect");
        SceneObjTrigger trigger = new GameObject("volume").AddComponent<SceneObjTrigger>();
        (trigger.m_particle, trigger.m_triggerMask) = (effect, GameLayers.Player);
        Run(1);
        BoxCollider hand = new GameObject("hand") { Layer = GameLayers.Player }.AddComponent<BoxCollider>();
        hand.Transform.Position = new(10f, 0f, 0f);
        trigger.OnTriggerEnter(hand); // no trigger
        Assert.Equal(Vector3.Zero, effect.Transform.Position);
        hand.IsTrigger = true;
        trigger.OnTriggerEnter(hand);
        trigger.OnTriggerEnter(hand);
        Assert.Equal(2, GameObject.FindAll<Transform>().Count(thing => thing.Name == "effect" && thing.Position == new Vector3(9.5f, 0f, 0f)));
        trigger.OnTriggerExit(hand);
        trigger.OnTriggerEnter(hand);
        Assert.Equal(2, GameObject.FindAll<Transform>().Count(thing => thing.Name == "effect"));
    }

    [Fact]
    public void SceneryComesToLifeWhenThePlayerIsNear()
    {
        GameObject gate = new("gate"), player = new("HostPlayer");
        gate.SetActive(false);
        player.Transform.Position = new(4f, 0f, 0f);
        MapAnimTriggle trigger = new GameObject("place").AddComponent<MapAnimTriggle>();
        trigger.targetObjects = [gate];
        Run(10);
        Assert.False(gate.ActiveSelf);
        player.Transform.Position = new(3f, 9f, 0f);
        Run(10);
        Assert.True(gate.ActiveSelf);
    }

    private static (BoxCollider, MeshRenderer) Wall(Material material)
    {
        GameObject wall = new("wall");
        MeshRenderer renderer = wall.AddComponent<MeshRenderer>();
        renderer.SharedMaterial = material;
        return (wall.AddComponent<BoxCollider>(), renderer);
    }

    private void Run(int frames)
    {
        for (int i = 0; i < frames; i++)
            _world.RunFrame(0.03f);
    }
}
