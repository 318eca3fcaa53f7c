using Client.Cameras;
using Client.Skills.Acts;
using Client.Skills.Units;
using Engine.Collisions;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;
using Engine.Rendering.Views;

namespace Client.Tests.Skills.Acts.Events;

/// <summary>What acts change for everybody, or on the performer, is put back.</summary>
public sealed class StateEventTests : IDisposable
{
    private readonly World _world = new();
    private readonly SkillPreviewActorBuilder _unit = new(new GameObject("somebody"));

    private Transform Model => _unit.GetModelObject().Transform;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void SlowMotionsMultiplyAndEndInAnyOrder()
    {
        _unit.InitSkillAct(SkillActionJson.Parse("3\n29\n{\"HoldTime\":1,\"TimeScale\":0.5}\n29\n{\"StartTime\":0.1,\"HoldTime\":0.2,\"TimeScale\":0.2}\n29\n{\"TimeScale\":0}"));
        Assert.Equal([0.5f, 0.1f, 0.5f, 1f], [After(0f), After(0.2f), After(0.4f), After(1f)]);

        _unit.PlaySkillAct(0f, effectLevel: 3);
        Assert.Equal(0.5f, After(0f));
        _unit.GetSkillAct()!.Play(0f, effectLevel: 3); // in the midst of it
        Assert.Equal(0.5f, After(0f));
        _unit.Release();
        Assert.Equal(1f, Clock.TimeScale);

        float After(float seconds)
        {
            _world.RunFrame(seconds);
            return MathF.Round(Clock.TimeScale, 4);
        }
    }

    [Fact]
    public void StoneFallsAndComesBackToLife()
    {
        SkinnedMeshRenderer skin = AddChild("skin").AddComponent<SkinnedMeshRenderer>();
        skin.SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Cube);
        MeshRenderer sword = AddChild("sword").AddComponent<MeshRenderer>();
        MeshFilter blade = sword.GameObject.AddComponent<MeshFilter>();
        RigidBody[] bodies = [_unit.GetModelObject().AddComponent<RigidBody>(), .. Enumerable.Range(0, 3).Select(_ => AddChild("body").AddComponent<RigidBody>())];
        foreach (RigidBody body in bodies)
            (body.IsKinematic, body.UsesGravity) = (true, false);

        _unit.InitSkillAct(SkillActionJson.Parse("1\n20\n{}"));
        _world.RunFrame(0.1f);
        Assert.Equal((false, skin.SharedMesh), (skin.Enabled, skin.GetComponent<MeshFilter>()!.SharedMesh));
        Assert.Equal([true, false, false, true], bodies.Select(body => body.IsKinematic));
        _unit.GetSkillAct()!.Stop();
        Assert.Equal((true, null, true), (skin.Enabled, skin.GetComponent<MeshRenderer>(), sword.Enabled && blade.Exists()));
        Assert.All(bodies, body => Assert.Equal((true, false), (body.IsKinematic, body.UsesGravity)));
    }

    [Fact]
    public void CameraSitsOnThePerformerForAWhile()
    {
        Camera camera = AddCamera();
        Transform point = AddChild("eyes").Transform;
        point.Position = new(0f, 3f, 1f);
        _unit.InitSkillAct(SkillActionJson.Parse("""
            3
            18
            {"StartTime":0.1,"CameraName":"eyes","Duration":0.5,"ValueA":30,"ValueB":0.1}
            """));
        _world.RunFrame(0.2f);
        Assert.Equal((point.Position, 30f, 0.1f, 1000f), (camera.Transform.Position, camera.FieldOfView, camera.NearPlane, camera.FarPlane));
        _world.RunFrame(0.6f);
        Assert.Equal((Vector3.Zero, 60f), (camera.Transform.Position, camera.FieldOfView));
        _unit.PlaySkillAct(0f, effectLevel: 3);
        _world.RunFrame(0.2f);
        _unit.Release();
        _world.RunFrame(0.1f);
        Assert.Equal(Vector3.Zero, camera.Transform.Position);
    }

    [Fact]
    public void CameraStaysAtHomeWhenAnActEndsEarly()
    {
        Transform rig = AddCamera().Transform.Parent!;
        _unit.SetWorldPosition(new(2f, 0f, 0f));
        _unit.InitSkillAct(SkillActionJson.Parse("3\n28\n{\"MoveTime\":1}"));
        _world.RunFrame(0.1f);
        _world.RunFrame(0.1f);
        Assert.NotEqual(Vector3.Zero, rig.Position);
        _unit.GetSkillAct()!.Stop();
        _world.RunFrame(0.1f);
        Assert.Equal(Vector3.Zero, rig.Position);
    }

    [Fact]
    public void CameraStaysWithWhoeverWantedItLast()
    {
        Transform rig = AddCamera().Transform.Parent!;
        SkillPreviewActorBuilder other = new(new GameObject("other"));
        _unit.InitSkillAct(SkillActionJson.Parse("3\n28\n{}"));
        _world.RunFrame(0.1f);
        other.SetWorldPosition(new(5f, 0f, 0f));
        other.InitSkillAct(SkillActionJson.Parse("3\n28\n{}"));
        _world.RunFrame(0.1f);
        _unit.GetSkillAct()!.Stop();
        _world.RunFrame(0.1f);
        Assert.Equal(5f, rig.Position.X);
        other.GetSkillAct()!.Stop();
        Assert.Equal(Vector3.Zero, rig.Position);
    }

    [Theory]
    [InlineData("{\"BackDistance\":10}", 2f, 1.5f, -10f)]
    [InlineData("{\"SubType\":1,\"BackDistance\":10,\"ValueD\":1}", 6f, 1.5f, -10f)] // between x = 2 and x = 8, and one to the side
    [InlineData("{\"Type\":2}", 0f, 0f, 0f)]
    public void CameraGlidesToWhereThingsHappen(string record, float x, float y, float z)
    {
        Transform rig = AddCamera().Transform.Parent!;
        _unit.SetWorldPosition(new(2f, 0f, 0f));
        _unit.InitSkillAct(SkillActionJson.Parse("1"));
        SkillActEntity act = _unit.GetSkillAct()!;
        act.Init(SkillActionJson.Parse("3\n28\n" + record), _unit);
        act.SetTarget([Target(-3f), Target(8f)]);
        act.Play(0f, effectLevel: 3);
        for (int i = 0; i < 3; i++)
            _world.RunFrame(0.1f);
        Assert.Equal(new(x, y, z), rig.Position);
        act.Stop();
        Assert.Equal(Vector3.Zero, rig.Position);

        static SkillPreviewActorBuilder Target(float x)
        {
            SkillPreviewActorBuilder target = new(new GameObject("target"));
            target.SetWorldPosition(new(x, 0f, 0f));
            return target;
        }
    }

    private static Camera AddCamera()
    {
        GameObject eye = new("Main Camera") { Tag = "MainCamera" };
        eye.Transform.SetParent(new GameObject("rig").Transform);
        Camera camera = eye.AddComponent<Camera>();
        camera.FieldOfView = 60f;
        Assert.Same(camera, CameraMgr.Instance!.GetCamera());
        return camera;
    }

    private GameObject AddChild(string name)
    {
        GameObject child = new(name);
        child.Transform.SetParent(Model);
        return child;
    }
}
