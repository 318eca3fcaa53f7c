using Engine.Animation;
using Engine.UI.Canvases;

namespace Engine.Tests.Animation;

public sealed class ClipPlayerTests : IDisposable
{
    private readonly World _world = new();
    private readonly GameObject _model = new("model");
    private readonly Transform _bone = new GameObject("bone").Transform;
    private readonly ClipPlayer _player;

    public ClipPlayerTests()
    {
        _bone.SetParent(_model.Transform);
        _player = _model.AddComponent<ClipPlayer>();
        _player.AddClip(TestClips.Move("right", "bone", Axis.Right, 1f, WrapMode.Once), "right");
        _player.AddClip(TestClips.Move("up", "bone", Axis.Up * 2f, 2f, WrapMode.Loop), "up");
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ClipMovesItsBoneAndStopsAtItsEnd()
    {
        Assert.False(_player.Play("missing"));
        Assert.Throws<ArgumentNullException>(() => _player.AddClip(null!, "right"));
        Assert.True(_player.Play("right"));
        _world.RunFrame(0.25f);
        Assert.Equal(0.25f, _bone.LocalPosition.X, 0.001f);
        Assert.True(_player.IsPlayingClip("right"));
        _world.RunFrame(5f);
        Assert.Equal(1f, _bone.LocalPosition.X, 0.001f);
        Assert.False(_player.IsPlaying);
        _bone.LocalPosition = Vector3.Zero; // free again
        _world.RunFrame(0.1f);
        Assert.Equal(Vector3.Zero, _bone.LocalPosition);
    }

    [Theory]
    [InlineData(WrapMode.Loop, 2.5f, 0.5f)]
    [InlineData(WrapMode.PingPong, 1.25f, 0.75f)]
    [InlineData(WrapMode.Hold, 7f, 1f)]
    [InlineData(WrapMode.Once, 0.5f, 0.5f)]
    public void WrapModeDecidesWhatComesAfterTheEnd(WrapMode mode, float seconds, float expected)
    {
        _player.GetState("right")!.WrapMode = mode;
        _player.Play("right");
        _world.RunFrame(seconds);
        Assert.Equal(expected, _bone.LocalPosition.X, 0.001f);
        Assert.True(_player.IsPlaying);
    }

    [Fact]
    public void LoopsRunSmoothlyAfterDays()
    {
        _player.Play("up");
        _player.GetState("up")!.Time = 400_000f;
        for (int i = 1; i <= 10; i++)
        {
            _world.RunFrame(0.01f);
            Assert.Equal(i * 0.01f, _bone.LocalPosition.Y, 0.0001f);
        }
    }

    [Fact]
    public void HigherLayersCoverLowerOnesAndSameLayersTakeTurns()
    {
        _player.Play("up");
        _player.Play("right");
        Assert.False(_player.IsPlayingClip("up"));
        _player.GetState("up")!.Layer = 1;
        _player.Play("up");
        Assert.True(_player.IsPlayingClip("right"));
        _player.GetState("up")!.Weight = 0.5f;
        _world.RunFrame(0.5f);
        Assert.Equal(new Vector3(0.25f, 0.25f, 0f), _bone.LocalPosition, new NearVector(0.001f));
        _player.PlayAlone("right");
        Assert.False(_player.IsPlayingClip("up"));
    }

    [Fact]
    public void ClipFromTheFileCanBeTakenAway()
    {
        ClipPlayer player = new GameObject("saved").AddComponent<ClipPlayer>();
        player.Clips = [TestClips.Move("right", "", Axis.Right, 1f, WrapMode.Once), TestClips.Move("up", "", Axis.Up, 1f, WrapMode.Once)];
        player.RemoveClip("right");
        Assert.Equal("up", Assert.Single(player.States).Name);
    }

    [Fact]
    public void PoseOfAnyMomentCanBeSampledAtOnce()
    {
        _player.Clip = _player.GetClip("right");
        foreach (float time in (float[])[0.75f, 0.25f])
        {
            _player.Play();
            _player.GetState("right")!.Time = time;
            _player.Sample();
            _player.Stop();
            Assert.Equal(time, _bone.LocalPosition.X, 0.001f);
        }
    }

    [Fact]
    public void CrossFadeGoesSmoothlyFromOneClipToTheOther()
    {
        _player.Play("right");
        _world.RunFrame(0.5f);
        _player.GetState("right")!.Speed = 0f;
        _player.GetState("up")!.Speed = 0f;
        _player.CrossFade("up", 1f);
        _player.GetState("up")!.Time = 1f;
        _world.RunFrame(0.5f);
        Assert.Equal(new Vector3(0.25f, 0.5f, 0f), _bone.LocalPosition, new NearVector(0.001f));
        _world.RunFrame(0.6f);
        Assert.Equal(new Vector3(0f, 1f, 0f), _bone.LocalPosition, new NearVector(0.001f));
        Assert.False(_player.IsPlayingClip("right"));
    }

    [Fact]
    public void ClipsDriveMembersOfAnyComponentByName()
    {
        Target target = _model.AddComponent<Target>();
        CanvasGroup group = _bone.GameObject.AddComponent<CanvasGroup>();
        ComponentTypes.Add(typeof(Target).Assembly);
        AnimationClip clip = new()
        {
            Name = "fields",
            Length = 1f,
            Tracks =
            [
                new() { Component = "Target", Member = "Tint", Curves = [AnimationCurve.Linear(0f, 0f, 1f, 1f), null, null, null] },
                new() { Component = "Target", Member = "Strength", Curves = [AnimationCurve.Linear(0f, 0f, 1f, 10f)] },
                new() { Path = "bone", Component = "CanvasGroup", Member = "Alpha", Curves = [AnimationCurve.Linear(0f, 1f, 1f, 0f)] },
                new() { Path = "bone", Member = "LocalScale", Curves = [AnimationCurve.Linear(0f, 1f, 1f, 3f), null, null] },
                new() { Path = "gone", Member = "LocalScale", Curves = [AnimationCurve.Linear(0f, 1f, 1f, 3f), null, null] },
            ],
        };
        _player.AddClip(clip, "fields");
        _player.Play("fields");
        _world.RunFrame(0.5f);
        Assert.Equal(new Color(0.5f, 0.2f, 0.3f), target.Tint);
        Assert.Equal(5f, target.Strength, 0.001f);
        Assert.Equal(0.5f, group.Alpha, 0.001f);
        Assert.Equal(new Vector3(2f, 1f, 1f), group.Transform.LocalScale, new NearVector(0.001f));
    }

    [Theory]
    [InlineData(WrapMode.Once, "start 7 end")]
    [InlineData(WrapMode.Loop, "start 7 end start 7 end start 7 end")]
    [InlineData(WrapMode.PingPong, "start 7 end 7 start 7 end")]
    public void EventsCallTheModelsComponentsOnceEachTimeTheyArePassed(WrapMode wrapMode, string heard)
    {
        Target target = _model.AddComponent<Target>();
        AnimationClip clip = new()
        {
            Name = "events",
            Length = 1f,
            WrapMode = wrapMode,
            Events =
            [
                new() { Time = 0f, Method = "HearText", Text = "start" },
                new() { Time = 0.5f, Method = "HearNumber", Number = 7 },
                new() { Time = 1f, Method = "HearText", Text = "end" },
                new() { Time = 0.5f, Method = "Missing" },
            ],
        };
        _player.AddClip(clip, "events");
        _player.Play("events");
        for (int i = 0; i < 12; i++)
            _world.RunFrame(0.25f);
        Assert.Equal(heard, string.Join(' ', target.Heard));
    }

    [Fact]
    public void DefaultClipStartsAnewWhenTheObjectBecomesActive()
    {
        GameObject template = new("panel");
        template.SetActive(false);
        template.AddComponent<ClipPlayer>().Clip = TestClips.Move("show", "", Axis.Right, 1f, WrapMode.Once);
        GameObject panel = template.Clone();
        for (int i = 0; i < 2; i++)
        {
            panel.SetActive(true);
            _world.RunFrame(0.5f);
            Assert.Equal(0.5f, panel.Transform.LocalPosition.X, 0.001f);
            panel.SetActive(false);
        }
    }

    private sealed class Target : ScriptComponent
    {
        public Color Tint = new(0.1f, 0.2f, 0.3f);
        public float Strength { get; set; }

        public List<string> Heard { get; } = [];

        public void HearText(string text) => Heard.Add(text);

        public void HearNumber(int number) => Heard.Add($"{number}");
    }
}
