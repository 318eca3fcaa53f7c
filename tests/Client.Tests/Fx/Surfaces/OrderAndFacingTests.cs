using Client.Fx.Surfaces;
using Client.Tests.Actors;
using Engine.Input;
using Engine.Particles;
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;
using Engine.Rendering.Views;
using Engine.UI.Canvases;

namespace Client.Tests.Fx.Surfaces;

public sealed class OrderAndFacingTests : IDisposable
{
    private readonly ActorWorld _world = new();

    public void Dispose()
    {
        Graphics.Device = new NullDevice();
        _world.Dispose();
    }

    [Fact]
    public void ParticlesKeepTheirDistanceFromThePanel()
    {
        Canvas canvas = new GameObject("panel").AddComponent<Canvas>();
        canvas.SortingOrder = 100;
        ParticleRenderer[] sparks = [AddSparks(canvas, 103), AddSparks(canvas, 90)];
        sparks[1].GameObject.SetActive(false);
        canvas.GameObject.AddComponent<ParticleOrderLayerAuto>();
        _world.Run(0.1f);
        ParticleRenderer late = AddSparks(canvas, 104);
        canvas.SortingOrder = 200;
        _world.Run(0.1f);
        Assert.Equal([203, 190, 104], Orders());

        _world.Scripts.Run("""
            local panel = GameObject.Find("panel")
            local order = panel:GetComponent("ParticleOrderLayerAuto")
            order:AddComponent(panel:GetComponentsInChildren("ParticleSystem")[2])
            order:RemoveConponent(panel:GetComponentsInChildren("ParticleSystem")[1])
            panel:GetComponent("Canvas").SortingOrder = 300
            """);
        _world.Run(0.1f);
        Assert.Equal([203, 290, 204], Orders());

        _world.Scripts.Run("""
            local control = GameObject.Find("panel"):AddComponent("ParticleLayerControl")
            control:SetOrderInLayer(10)
            control:SetOrderAddSelfInLayer(5)
            control:SetOrderAddSelfInLayer(5)
            """);
        Assert.Equal([20, 20, 20], Orders());

        int[] Orders() => [sparks[0].SortingOrder, sparks[1].SortingOrder, late.SortingOrder];
    }

    [Fact]
    public void EqualThingsAreDrawnAtOnceWhereTheyStood()
    {
        NullDevice device = new();
        Graphics.Device = device;
        new GameObject("camera").AddComponent<Camera>().Transform.Position = new(0f, 0f, -10f);
        Material wood = new(Shader.FromSource("wood", "#pragma pass Color\nvoid main() { }")!);
        for (int i = 1; i <= 3; i++)
        {
            GameObject crate = new("crate");
            crate.AddComponent<MeshFilter>().SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Cube);
            crate.AddComponent<MeshRenderer>().SharedMaterial = wood;
            crate.Transform.SetParent(new GameObject($"place{i}").Transform);
        }
        Assert.Equal("false true true", _world.Scripts.Run("""
            crates = GameObject.GameObject("crates"):AddComponent("InstanceeRender")
            function crate(i) return GameObject.Find("place" .. i):FindChild("crate") end
            local first = crates:RegisterToInstnceRender(crate(1), 1)
            crates:RegisterToInstnceRender(crate(2), 2)
            crates:RegisterToInstnceRender(crate(3), 3)
            local isRefused = not pcall(crates.RegisterToInstnceRender, crates, crate(3), 3)
            return tostring(first) .. " " .. tostring(isRefused) .. " " .. tostring(not crates:UnregisterToInstnceRender(GameObject.Find("place1"), 1))
            """));
        Assert.Equal([3], Drawn());
        _world.Scripts.Run("crates:UnregisterToInstnceRender(crate(2), 2)");
        Assert.Equal([1, 2], Drawn());
        _world.Scripts.Run("crates.GameObject:Destroy()");
        _world.Run(0.1f);
        Assert.Equal(3, Drawn().Sum()); // by themselves

        int[] Drawn()
        {
            _world.Run(0.1f);
            return [.. device.Drawn.Where(command => command.Material.Name == "wood").Select(command => command.InstanceCount).Order()];
        }
    }

    [Fact]
    public void ObjectsTurnToTheCameraAndSpin()
    {
        new GameObject("Main Camera").AddComponent<Camera>().Transform.Position = new(10f, 5f, 0f);
        Transform sign = new GameObject("sign").Transform, sprite = new GameObject("sprite").Transform, wheel = new GameObject("wheel").Transform;
        sign.LocalEulerAngles = new(30f, 0f, 0f);
        sign.GameObject.AddComponent<Billboard>();
        sprite.GameObject.AddComponent<Billboard>().RotationY = false;
        wheel.GameObject.AddComponent<SelfRotate>().y = 90f;
        _world.Run(0.25f, frames: 4);
        Assert.Equal(new Vector3(30f, 90f, 0f), Rounded(sign.LocalEulerAngles));
        Assert.Equal(new Vector3(333f, 90f, 0f), Rounded(sprite.LocalEulerAngles));
        Assert.Equal(new Vector3(0f, 90f, 0f), Rounded(wheel.LocalEulerAngles));

        static Vector3 Rounded(Vector3 angles) => new(MathF.Round(angles.X), MathF.Round(angles.Y), MathF.Round(angles.Z));
    }

    [Theory]
    [InlineData(0.04f, 3f)] // too little
    [InlineData(0.06f, 9f)]
    public void TiltShiftsObjects(float tilt, float x)
    {
        UserInput.Feed(InputEvent.Accelerated(Vector3.Zero));
        Transform card = new GameObject("card").Transform;
        card.LocalPosition = new(3f, 0f, 0f);
        card.GameObject.AddComponent<AccelerationMove>();
        _world.Run(0.05f, frames: 10);
        UserInput.Feed(InputEvent.Accelerated(new(tilt, 0f, 0f)));
        _world.Run(0.05f, frames: 10);
        Assert.Equal(x, card.LocalPosition.X, 0.3f);
    }

    [Theory]
    [InlineData(-1, "cab")]
    [InlineData(1, "acb")]
    [InlineData(9, "abc")]
    public void ElementsChangePlacesWithTheirSiblings(int index, string expected)
    {
        Transform list = new GameObject("list").Transform;
        foreach (string name in (string[])["a", "b", "c"])
            new GameObject(name).Transform.SetParent(list);
        string? depth = _world.Scripts.Run($"""
            local tag = GameObject.Find("c"):AddComponent("SorterTag")
            tag:SetSorter({index})
            tag:SetSpace3D(-7)
            return tag:GetSorter() .. " " .. tag.GameObject.LocalPosition.z
            """);
        Assert.Equal(expected, string.Concat(list.Children.ToArray().Select(child => child.Name)));
        Assert.Equal($"{expected.IndexOf('c')} -7", depth);
    }

    private static ParticleRenderer AddSparks(Canvas canvas, int order)
    {
        GameObject sparks = new("sparks");
        sparks.Transform.SetParent(canvas.Transform);
        sparks.AddComponent<ParticleSystem>();
        ParticleRenderer renderer = sparks.GetOrAddComponent<ParticleRenderer>();
        renderer.SortingOrder = order;
        return renderer;
    }
}
