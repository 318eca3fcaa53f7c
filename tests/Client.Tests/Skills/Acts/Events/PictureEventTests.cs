using Client.Cameras;
using Client.Skills.Acts;
using Client.Skills.Units;
using Client.Tests.Res;
using Client.PostProcessing.Blurs;
using Client.PostProcessing.Grading;
using Client.PostProcessing.Vignettes;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Client.Tests.Skills.Acts.Events;

public sealed class PictureEventTests : IDisposable
{
    private readonly ResourceWorld _world = new();
    private readonly SkillPreviewActorBuilder _unit = new(new GameObject("somebody"));
    private readonly Camera _camera = new GameObject("Main Camera") { Tag = "MainCamera" }.AddComponent<Camera>();

    public PictureEventTests()
    {
        foreach (string name in (string[])["dawn", "dusk"])
            _world.Write($"arts/skill/{name}.png.qvrext", $"{name}.png", new Texture2D(256, 16).EncodeToPng());
    }

    private string Colors => _camera.GetComponent<TonemappingColorGrading>()?.lut.texture?.Name ?? "";

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("""19|{"Texture":"dusk","Duration":0.15,"Strength":1}""", "dusk dusk dusk dusk dusk dusk dusk dusk -")]
    [InlineData("""31|{"Texture":["dusk","lost","dawn"],"Duration":0.15,"FrameTime":0.04}""", "dusk dusk - - dawn dawn dusk dusk -")]
    [InlineData("""31|{"Duration":0.15}""", "- - - - - - - - -")]
    public void ColorsComeAndGo(string act, string expected)
    {
        _unit.InitSkillAct(SkillActionJson.Parse("1\n" + act.Replace('|', '\n')));
        List<string> seen = [];
        for (int i = 0; i < 9; i++)
        {
            _world.RunFrames(1); // of 0.02 seconds
            seen.Add(Colors is { Length: > 0 } name ? name : "-");
        }
        Assert.Equal(expected, string.Join(' ', seen));
    }

    [Fact]
    public void ColorsOfLaterActOutliveTheEarlierOne()
    {
        SkillPreviewActorBuilder other = new(new GameObject("other"));
        _unit.InitSkillAct(SkillActionJson.Parse("1\n19\n{\"Texture\":\"dusk\",\"Duration\":0.1,\"Strength\":1}"));
        _world.RunFrames(2);
        other.InitSkillAct(SkillActionJson.Parse("1\n19\n{\"Texture\":\"dawn\",\"Duration\":0.2,\"Strength\":1}"));
        _world.RunFrames(7); // the earlier one is over
        Assert.Equal("dawn", Colors);
        _world.RunFrames(6);
        Assert.Equal("", Colors);
    }

    [Fact]
    public void ViewOfLaterActOutlivesTheEarlierOne()
    {
        Transform rig = new GameObject("rig").Transform;
        _camera.Transform.SetParent(rig);
        SkillPreviewActorBuilder other = new(new GameObject("other"));
        _unit.GetModelObject()!.Transform.AddChild("eye");
        other.GetModelObject()!.Transform.AddChild("eye").Position = new(5f, 0f, 0f);
        _unit.InitSkillAct(SkillActionJson.Parse("1\n18\n{\"CameraName\":\"eye\",\"Duration\":0.1}"));
        _world.RunFrames(2);
        other.InitSkillAct(SkillActionJson.Parse("1\n18\n{\"CameraName\":\"eye\",\"Duration\":0.2,\"ValueA\":30}"));
        _world.RunFrames(7); // the earlier one is over
        Assert.Equal((5f, 30f), (_camera.Transform.Position.X, _camera.FieldOfView));
        _world.RunFrames(6);
        Assert.Equal((0f, 60f), (_camera.Transform.Position.X, _camera.FieldOfView));
    }

    [Theory]
    [InlineData("{}", true, false)]
    [InlineData("""{"CameraEffect":1,"Params":[1,2,0,0,0,1,50]}""", false, true)]
    [InlineData("""{"CameraEffect":2}""", false, false)] // the usual three parameters aren't enough
    public void PictureIsBlurredOrDarkened(string record, bool isBlurred, bool isDark)
    {
        _unit.InitSkillAct(SkillActionJson.Parse("1\n6\n" + record));
        _world.RunFrames(1);
        Assert.Equal((isBlurred, isDark), (_camera.GetComponent<ImageEffectRadialBlur>() is not null, _camera.GetComponent<VignetteUpdater>() is not null));
    }

    [Fact]
    public void CameraComesBackToViewThatHasMoved()
    {
        Transform view = new GameObject("view").Transform, rig = new GameObject("rig").Transform;
        rig.SetParent(view);
        _camera.Transform.SetParent(rig);
        ModelDisplaySlots.Instance.Viewpoint = view;
        _unit.InitSkillAct(SkillActionJson.Parse("0.1\n28\n{\"BackDistance\":3}"));
        _world.RunFrames(2);
        Assert.Equal(new(0f, 1.5f, -3f), rig.LocalPosition);
        view.Position = new(5f, 0f, 0f);
        _world.RunFrames(5);
        Assert.Equal(Vector3.Zero, rig.LocalPosition);
    }

    [Fact]
    public void CameraComesHomeFromAPushThatBeganElsewhere()
    {
        Transform rig = new GameObject("rig").Transform;
        _camera.Transform.SetParent(rig);
        _unit.InitSkillAct(SkillActionJson.Parse("""
            0.1
            28
            {"BackDistance":3}
            3
            {"StartTime":0.05,"Mode":2,"Time":0.1,"PushInTime":0.1,"ReturnTime":0.1}
            """));
        _world.RunFrames(8);
        Assert.InRange(rig.Position.Z, 0.1f, 0.7f);
        _world.RunFrames(20);
        Assert.Equal(Vector3.Zero, rig.Position);
    }

    [Fact]
    public void PlayersOwnViewGlidesToThePerformerAndHome()
    {
        MainCamera main = MainCamera.Instance;
        main.camera = _camera;
        main.camMain.target = new GameObject("player").Transform;
        main.ForcePosition();
        Vector3 home = _camera.Transform.Position, forward = _camera.Transform.Forward;
        _unit.GetModelObject().Transform.Position = new(50f, 0f, 0f);
        _unit.InitSkillAct(SkillActionJson.Parse("0.3\n28\n{\"BackDistance\":3,\"MoveTime\":0.1}"));
        Run(10);
        Assert.True(Vector3.Distance(new Vector3(50f, 1.5f, 0f) - 3f * forward, _camera.Transform.Position) < 0.01f, $"{_camera.Transform.Position}");
        Run(10);
        Assert.True(Vector3.Distance(home, _camera.Transform.Position) < 0.01f, $"{_camera.Transform.Position}");

        void Run(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                _world.RunFrames(1);
                main.Tick(0.02f);
            }
        }
    }
}
