using Client.Drama;
using Client.Drama.Events;
using Client.Drama.Paths;
using Engine.WKit.Tweens;
using Engine.WKit.Widgets;

namespace Client.Tests.Drama;

public sealed class EventTests : IDisposable
{
    private const string Dump = """
        function DramaEvent_Start(params, type, identity, event)
            local fields = {}
            for name, value in pairs(params) do
                if _G.type(value) == "userdata" then value = name == "color" and value.R or value.Name end
                if _G.type(value) == "table" then value = value.x .. "," .. value.y .. "," .. value.z end
                fields[#fields + 1] = name .. "=" .. tostring(value)
            end
            table.sort(fields)
            heard = type .. " " .. table.concat(fields, " ")
            event:Finish()
        end
        """;

    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(typeof(CGLuaAttachWeapon), "hand=0 hostid= resourceID=")]
    [InlineData(typeof(CGLuaEventAttachObj), "attach=true attachmentid= bonename= hostid= hp= offset=0,0,0 rotation=0,0,0")]
    [InlineData(typeof(CGLuaEventCameraAttach), "id=")]
    [InlineData(typeof(CGLuaEventContinue), "action=0 continueTime=0")]
    [InlineData(typeof(CGLuaEventControlInGameObj), "action=0 object=0")]
    [InlineData(typeof(CGLuaEventCreateHostPlayer), "bySexSchool=false hide=false id=hostplayer scale=1")]
    [InlineData(typeof(CGLuaEventCreatePlayer), "hide=false id= resourceID=0 scale=1")]
    [InlineData(typeof(CGLuaEventCustomer), "data= type=0")]
    [InlineData(typeof(CGLuaEventHideObj), "hide=true id=")]
    [InlineData(typeof(CGLuaEventHideScene), "hide=true")]
    [InlineData(typeof(CGLuaEventHostPlayerChangeWeapon), "hostid= inHand=false")]
    [InlineData(typeof(CGLuaEventPlayAni), "animation= endtime=1 extraAni=false id= loop=1 resourceID=0 speed=1 starttime=0 type=1")]
    [InlineData(typeof(CGLuaEventPlayFx), "id= resourceID=0 time=-1")]
    [InlineData(typeof(CGLuaEventPlayOther), "event= type=0")]
    [InlineData(typeof(CGLuaEventRideDown), "id=")]
    [InlineData(typeof(CGLuaEventRideOn), "driverid= hide=false id= resourceID=0 scale=1 shadow=true")]
    [InlineData(typeof(CGLuaEventScreenTint), "color=0")]
    [InlineData(typeof(CGLuaEventShake), "amount=0,0,0 target=event time=0")]
    [InlineData(typeof(CGLuaEventShowText), "resourceID=0 time=3")]
    [InlineData(typeof(CGLuaEventSound), "sound= soundId=0 soundType=0")]
    [InlineData(typeof(CGLuaEventTrapTrigger), "id= radius=2")]
    [InlineData(typeof(CGLuaEventUITween), "id=")]
    [InlineData(typeof(CGLuaEventWaitLoading), "suspend=false")]
    public void ScriptsGetTheSettingsOfEachType(Type type, string fields)
    {
        GameObject place = new("event");
        place.Transform.SetParent(_stage.Drama);
        place.AddComponent(type);
        _stage.Scripts.Run(Dump);
        _stage.Begin();
        Assert.Equal($"{type.Name} {fields}", _stage.Heard);
        Assert.True(place.GetComponent<WEvent>()!.IsFinish());
        Assert.Empty(_stage.Scripts.Errors);
    }

    [Fact]
    public void StartPlaceTravelsAsTransform()
    {
        Stage.Add<CGLuaEventRideOn>(_stage.Drama, "event").initPos = new GameObject("place").Transform;
        _stage.Scripts.Run(Dump);
        _stage.Begin();
        Assert.Contains("initPos=place", _stage.Heard);
    }

    /// <remarks>In frames of a quarter of a second, the first of which is that of the begin.</remarks>
    [Theory]
    [InlineData("PlayAni", "", 40)]
    [InlineData("PlayAni", "event:SetEndTime(0)", 1)]
    [InlineData("PlayAni", "event:SetEndTime(1)", 4)]
    [InlineData("PlayFx", "", 0)]
    [InlineData("PlayFx2", "", 8)]
    [InlineData("Scale", "event:Scale(GameObject.Find('other'), 2, 3)", 4)]
    [InlineData("Scale0", "assert(event:GetEventType() == 'CGLuaEventScale')", 1)]
    [InlineData("ScaleWithoutId", "", 5)] // its first frame is lost with the error
    [InlineData("MoveWithoutMovement", "", 1)] // else the drama would wait for it for ever
    [InlineData("MoveWithoutPoints", "", 1)]
    [InlineData("Tint", "", 1)]
    [InlineData("Tint2", "", 8)]
    [InlineData("Shake", "event:Shake(GameObject.Find('other'), { x = 1, y = 0, z = 0 }, 2)", 9)]
    [InlineData("Shake", "", 1)]
    [InlineData("ShowText", "", 12)]
    [InlineData("Continue", "", 6)]
    [InlineData("PlayOther", "event:SetEvent(nil)", 1)]
    [InlineData("PlayOther", "", 0)]
    public void EventsEndAfterTheirTime(string kind, string script, int frames)
    {
        _ = new GameObject("other");
        WEvent played = kind switch
        {
            "PlayAni" => Stage.Add<CGLuaEventPlayAni>(_stage.Drama, kind),
            "PlayFx" => Stage.Add<CGLuaEventPlayFx>(_stage.Drama, kind),
            "MoveWithoutMovement" => Stage.Add<CGLuaEventMove>(_stage.Drama, kind),
            "ShowText" => Stage.Add<CGLuaEventShowText>(_stage.Drama, kind),
            "PlayOther" => Stage.Add<CGLuaEventPlayOther>(_stage.Drama, kind),
            "Shake" => Stage.Add<CGLuaEventShake>(_stage.Drama, kind),
            "Tint" => Stage.Add<CGLuaEventScreenTint>(_stage.Drama, kind),
            _ => AddWithTime(kind),
        };
        _stage.Scripts.Run($"function DramaEvent_Start(params, type, identity, event) params.name = type {script} end");
        int count = 1;
        _stage.Begin(0.25f);
        for (; !played.IsFinish() && count < 60; count++)
            _stage.Run(0.25f);
        Assert.Equal(frames == 0 ? 60 : frames, count);
        string? error = kind switch
        {
            "ScaleWithoutId" => "not set EventScale id,ScaleWithoutId",
            "MoveWithoutMovement" => "Could't not find WEventMove Component",
            "MoveWithoutPoints" => "MoveWithoutPoints has no path",
            _ => null,
        };
        if (error is null)
            Assert.Empty(_stage.Scripts.Errors);
        else
            Assert.Contains(error, Assert.Single(_stage.Scripts.Errors));
    }

    [Fact]
    public void TintAndShakeFade()
    {
        CGLuaEventScreenTint tint = Stage.Add<CGLuaEventScreenTint>(_stage.Drama, "tint");
        tint.mAlphaCurve = AnimationCurve.Linear(0f, 1f, 2f, 0f);
        WKWidget sprite = new GameObject("sprite").AddComponent<WKSprite>();
        tint.SetUISprite(sprite);
        GameObject shaken = new("shaken");
        _stage.Scripts.Run("function DramaEvent_Start(_, type, _, event) if type == 'CGLuaEventShake' then event:Shake(GameObject.Find('shaken'), { x = 1, y = 0, z = 0 }, 2) end end");
        Stage.Add<CGLuaEventShake>(_stage.Drama, "shake");
        _stage.Begin();
        Assert.Equal(0f, shaken.Transform.Position.X); // no time has passed
        float reach = 1f;
        for (int i = 1; i <= 8; i++)
        {
            float before = shaken.Transform.Position.X;
            _stage.Run(0.25f);
            reach -= 0.125f;
            Assert.InRange(shaken.Transform.Position.X - before, -reach - 1e-4f, reach + 1e-4f);
            Assert.Equal(reach, sprite.Alpha, 1e-3f);
        }
        Assert.NotEqual(0f, shaken.Transform.Position.X);
        Assert.Equal(0f, shaken.Transform.Position.Y);
    }

    [Fact]
    public void TweenStandsStillUntilItsEventBegins()
    {
        CGLuaEventUITween played = Stage.Add<CGLuaEventUITween>(_stage.Drama, "event", delay: 1f);
        WKTweenPosition tween = played.GameObject.AddComponent<WKTweenPosition>();
        tween.to = new(8f, 0f, 0f);
        tween.Duration = 2f;
        CGLuaEventUITween again = Stage.Add<CGLuaEventUITween>(played.Transform, "again");
        again.mTweener = tween;
        GameObject other = new("other");
        _stage.Scripts.Run("function DramaEvent_Start(params, type, identity, event) event:SetTweenTransform(GameObject.Find('other').Transform) end");
        _stage.Begin();
        _stage.Run(0.5f);
        Assert.Equal(0f, tween.Factor);
        _stage.Run(0.5f, frames: 3);
        Assert.InRange(other.Transform.Position.X, 1.9f, 6.1f);
        Assert.False(played.IsFinish());
        _stage.Run(0.5f, frames: 4);
        Assert.Equal(8f, other.Transform.Position.X);
        Assert.True(played.IsFinish());
        _stage.Run(0.5f, frames: 2);
        Assert.True(again.IsFinish());
    }

    [Fact]
    public void TextIsReleasedAtItsEndAndWithItsDrama()
    {
        Stage.Add<CGLuaEventShowText>(_stage.Drama, "text").time = 1f;
        _stage.Begin();
        _stage.Run(1f, frames: 2);
        Assert.Equal("init:play start:CGLuaEventShowText release:CGLuaEventShowText finish:play", _stage.Heard);
        _stage.Scripts.Run("play:ReleaseResource()");
        Assert.Equal("release:CGLuaEventShowText", _stage.Heard);
        Assert.False(_stage.KeepsTables);
    }

    [Fact]
    public void TrapAsksEachFrameUntilItIsFinished()
    {
        CGLuaEventTrapTrigger trap = Stage.Add<CGLuaEventTrapTrigger>(_stage.Drama, "trap");
        trap.id = "snare";
        _stage.Begin();
        _stage.Run(0.1f);
        trap.Finish();
        _stage.Run(0.1f);
        Assert.Equal("init:play start:snare update:snare update:snare finish:play", _stage.Heard);
    }

    private WEvent AddWithTime(string kind)
    {
        switch (kind)
        {
            case "PlayFx2":
                CGLuaEventPlayFx effect = Stage.Add<CGLuaEventPlayFx>(_stage.Drama, kind);
                effect.duration = 2f;
                return effect;
            case "MoveWithoutPoints":
                WEventMove move = Stage.Add<WEventMove>(_stage.Drama, kind);
                move.mPath = new GameObject("path").AddComponent<WPath>().Transform;
                return move;
            case "Continue":
                CGLuaEventContinue pause = Stage.Add<CGLuaEventContinue>(_stage.Drama, kind);
                pause.continueTime = 1.5f;
                return pause;
            case "Tint2":
                CGLuaEventScreenTint tint = Stage.Add<CGLuaEventScreenTint>(_stage.Drama, kind);
                tint.mAlphaCurve = AnimationCurve.Linear(0f, 1f, 2f, 0f);
                return tint;
            default:
                CGLuaEventScale scale = Stage.Add<CGLuaEventScale>(_stage.Drama, kind);
                scale.id = kind == "ScaleWithoutId" ? "" : "somebody";
                scale.time = kind == "Scale0" ? 0f : 1f;
                return scale;
        }
    }
}
