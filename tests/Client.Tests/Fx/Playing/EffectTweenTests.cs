using Client.Fx.Playing;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.WKit.Tweens;

namespace Client.Tests.Fx.Playing;

public sealed class EffectTweenTests : IDisposable
{
    private readonly World _world = new();
    private readonly GameObject _mark = new("mark", typeof(Projector));

    private Projector Projector => _mark.GetComponent<Projector>()!;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void MarkIsAtItsEndAtOnceWithoutDuration()
    {
        GameObject root = new("root");
        _mark.Transform.SetParent(root.Transform);
        Assert.False(FXTweenScale.Begin(root, 0f, 3f)!.Enabled);
        Assert.Equal(3f, Projector.OrthographicSize);
    }

    [Fact]
    public void TweensOfAMarkLeaveOthersWithItsMaterialAlone()
    {
        Material shared = new(Shader.Find("Engine/Unlit")!);
        Projector.Material = shared;
        FXTweenTilesScale.Begin(_mark, 0f, new(2f, 5f));
        FXTweenColor color = _mark.AddComponent<FXTweenColor>();
        (color.from, color.to) = (new(0, 0, 0, 0), new(255, 255, 255));
        color.Sample(0.5f, isFinished: false);
        Assert.Equal(new Color32(128, 128, 128, 128), color.value);
        Assert.Equal((new Vector2(2f, 5f), Vector2.One), (Projector.Material.MainTextureScale, shared.MainTextureScale));
        Assert.Equal(Color.White, shared.Color);
    }

    [Theory, InlineData(false, 175f), InlineData(true, 355f)]
    public void TurnGoesTheLongWayUnlessToldOtherwise(bool isShort, float halfway)
    {
        FXTweenRotation tween = _mark.AddComponent<FXTweenRotation>();
        (tween.to, tween.quaternionLerp) = (new(0f, 350f, 0f), isShort);
        tween.Sample(0.5f, isFinished: false);
        Assert.Equal(halfway, _mark.Transform.LocalEulerAngles.Y, 0.01f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void MarkShowsForItsTimeEachTimeItsEffectPlays(bool isBelow)
    {
        GameObject root = isBelow ? new("root") : _mark;
        if (isBelow)
            _mark.Transform.SetParent(root.Transform);
        FXTweenControl control = root.AddComponent<FXTweenControl>();
        (control.startDelay, control.duration, control.isHideWhenTimeEnded) = (0.5f, 1f, true);
        for (int round = 0; round < 2; round++)
        {
            string shown = "";
            for (int i = 0; i < 9; i++)
            {
                _world.RunFrame(0.2f);
                shown += Projector.IsActiveAndEnabled ? '#' : '.';
            }
            Assert.Equal("...#####.", shown);
            root.SetActive(false);
            root.SetActive(true);
            _mark.SetActive(true);
        }
    }

    [Fact]
    public void BonusShowsOneDirectionAfterTheOther()
    {
        GameObject root = new("bonus"), burst = new("burst"), rest = new("rest");
        burst.SetActive(false);
        Fx_Bonus bonus = root.AddComponent<Fx_Bonus>();
        (bonus.fx1, bonus.backGroundFx, bonus.delay, bonus.eachDirectionDelay) = (burst, rest, 0.5f, [0.25f, 0.25f]);
        bonus.directionObjs = [.. Enumerable.Range(0, 5).Select(i => MakeDirection(i))];
        _world.RunFrame(0.1f);
        Press(bonus.startKey);
        string shown = "";
        for (int i = 0; i < 10; i++)
        {
            shown += bonus.directionObjs.Count(direction => direction!.ActiveSelf);
            _world.RunFrame(0.13f);
        }
        Assert.Equal("0000112255", shown);
        Assert.True(burst.ActiveSelf && !rest.ActiveSelf);
        Assert.All(bonus.directionObjs, direction => Assert.Equal(2, direction!.Transform.Children.ToArray().Count(child => child.GameObject.ActiveSelf)));
        bonus.directionObjs[2]!.Transform.LocalPosition = Vector3.One;
        Press(bonus.resetKey);
        Assert.DoesNotContain(bonus.directionObjs, direction => direction!.ActiveSelf);
        Assert.Equal(Vector3.Zero, bonus.directionObjs[2]!.Transform.LocalPosition);
        Assert.True(!burst.ActiveSelf && rest.ActiveSelf);
    }

    private static GameObject MakeDirection(int number)
    {
        GameObject direction = new($"direction{number}");
        foreach (string color in (string[])["white", "blue", "yellow", "green", "purple"])
        {
            foreach (string name in (string[])[color, color + "_missile"])
            {
                GameObject child = new(name);
                child.Transform.SetParent(direction.Transform);
                child.SetActive(false);
            }
        }
        direction.SetActive(false);
        return direction;
    }

    private void Press(Engine.Input.KeyCode key)
    {
        Engine.Input.UserInput.Feed(Engine.Input.InputEvent.KeyDown(key));
        _world.RunFrame(0.0001f);
        Engine.Input.UserInput.Feed(Engine.Input.InputEvent.KeyUp(key));
    }
}
