using Client.Actors.Looks;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.Animation;

namespace Client.Tests.Actors.Looks;

public sealed class ActionComponentTests : IDisposable
{
    private readonly ActorWorld _world = new();
    private readonly ActionComponent _actions;

    public ActionComponentTests()
    {
        GameObject model = new("model");
        model.SetActive(false);
        _actions = model.AddComponent<ActionComponent>();
        _actions.animations =
        [
            new() { Action = "@Idle", clipName = "idle", clip = Clip(WrapMode.Loop) },
            new() { Action = "@idle", clipName = "other", clip = Clip(WrapMode.Loop) },
            new() { Action = "@hit", clipName = "hit", clip = Clip(WrapMode.Once) },
            new() { Action = "@empty" },
        ];
        model.SetActive(true);
        _world.Scripts.Run("""
            actions = GameObject.Find("model"):GetComponent("ActionComponent")
            kept = setmetatable({}, { __mode = "k" }) -- the callbacks that somebody still holds
            function listener(name)
                local function hears(...) note(name .. select("#", ...)) end
                kept[hears] = true
                return hears
            end
            function count() collectgarbage() local n = 0 for _ in pairs(kept) do n = n + 1 end return n end
            """);
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ActionsAreFoundInAnyCaseAndTheFirstOfTwoCounts()
    {
        _actions.PlayAnimation("@IDLE");
        Assert.Equal(("@idle", "idle", "idle"), (_actions.GetCurrActionName(), _actions.GetCurrAniName(), _actions.m_kinetControl!.Current!.clipName));
        Assert.DoesNotContain(_actions.m_kinetControl.Clips, data => data.clipName == "other");
        _actions.StopAnimation();
        Assert.Equal(("", "idle"), (_actions.GetCurrActionName(), _actions.GetCurrAniName()));
        Assert.Equal(["@Idle", "@idle"], _actions.GetAllAnimationNames("dle"));
        Assert.Equal((1f, -1f, -1f), (_actions.GetAnimationTimeLength("@HIT"), _actions.GetAnimationTimeLength("@empty"), _actions.GetAnimationTimeLength("@fly")));
    }

    [Fact]
    public void ActionsThatShareAClipKeepTheirPlacesAndSpeeds()
    {
        AnimationClip steps = Clip(WrapMode.Loop);
        _actions.animations = [new() { Action = "@walk", clipName = "steps", clip = steps }, .. _actions.animations, new() { Action = "@run", clipName = "steps", clip = steps, speed = 3f }];
        GameObject copy = _actions.GameObject.Clone();
        ActionComponent actions = copy.GetComponent<ActionComponent>()!;
        Assert.Equal("@walk", actions.m_kinetControl!.Current!.Action);
        actions.PlayAnimation("@Run");
        Assert.Equal(3f, actions.m_kinetControl.Current.speed);
        actions.PlayAnimationWithBlend("@walk", 0f, 0f, null, 0f);
        Assert.Equal(1f, actions.m_kinetControl.Current.speed);
        actions.RemoveAnimation("steps");
        Assert.DoesNotContain(actions.m_kinetControl.Clips, data => data.clipName == "steps");
    }

    [Theory]
    [InlineData("'@hit', 0, 0, listener('hit'), 0", "", "hit0")]
    [InlineData("'@hit', 0, 0, listener('hit'), 0", "actions:PlayAnimation('@idle')", "")] // something else came first
    [InlineData("'@hit', 0, 0, listener('hit'), 0", "actions.GameObject:Destroy()", "")]
    [InlineData("'@fly', 0, 0, listener('fly'), 0", "", "")]
    [InlineData("'@empty', 0, 0, listener('empty'), 0", "", "")]
    public void EndIsToldOnceOrTheCallbackReleasedUntold(string arguments, string then, string heard)
    {
        _world.Scripts.Run($"actions:PlayAnimationWithBlend({arguments}) {then}");
        _world.Run(0.3f, frames: 8);
        Assert.Equal(heard, _world.Heard);
        Assert.Equal("0", _world.Scripts.Run("return count()"));
    }

    [Fact]
    public void SwitchedOnAgainTheClipStartsAnew()
    {
        _world.Scripts.Run("actions:PlayAnimationWithBlend('@hit', 0, 0, listener('hit'), 0)");
        _world.Run(0.5f);
        Assert.Equal(0.5f, _actions.GetCurrentClipPosition(), 0.01f);
        _actions.Enabled = false;
        _actions.Enabled = true;
        Assert.Equal(0f, _actions.GetCurrentClipPosition());
        _world.Run(0.6f, frames: 2);
        Assert.Equal("hit0", _world.Heard);
    }

    [Fact]
    public void TheDeadDissolveInFiveSecondsWhereTheyCan()
    {
        Renderer body = FaceTests.AddPart(_actions.GameObject, "body", "_DissolveThreshold"), sword = FaceTests.AddPart(_actions.GameObject, "sword", "_Other");
        Material shared = body.SharedMaterial!, blade = sword.SharedMaterial!;
        _actions.StartDeathTick();
        _world.Run(0.5f, frames: 10);
        Assert.Equal(1f, body.Material!.GetFloat("_DissolveThreshold"), 0.001f);
        Assert.Equal(0f, shared.GetFloat("_DissolveThreshold"));
        Assert.Same(blade, sword.SharedMaterial);
        _actions.EndDeathTick();
        _world.Run(0.5f);
        Assert.Equal(1f, body.Material.GetFloat("_DissolveThreshold"), 0.001f);
    }

    private static AnimationClip Clip(WrapMode wrapMode) => new() { Length = 1f, WrapMode = wrapMode };
}
