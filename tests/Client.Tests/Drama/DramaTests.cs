using Client.Drama;
using Client.Drama.Events;

namespace Client.Tests.Drama;

public sealed class DramaTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void EventsWaitForThoseAboveAndForTheirOwnTime()
    {
        CGLuaEventCustomer a = _stage.AddStep(_stage.Drama, "a", delay: 1f);
        Transform folder = new GameObject("folder").Transform;
        folder.SetParent(a.Transform);
        _stage.AddStep(folder, "b", delay: 2f);
        _stage.AddStep(_stage.Drama, "c");
        _stage.AddStep(_stage.Drama, "off").GameObject.SetActive(false);
        _stage.Scripts.Run("function on.a(event) step = event end function on.b(event) event:Finish() end function on.c(event) event:Finish() end");
        _stage.Begin();
        Assert.Equal("init:play start:c", _stage.Heard);
        _stage.Run(0.5f);
        Assert.Equal("", _stage.Heard);
        _stage.Run(0.5f);
        Assert.Equal("start:a", _stage.Heard);
        _stage.Run(9f);
        _stage.Scripts.Run("step:Finish() step:Finish()");
        _stage.Run(1.5f);
        Assert.Equal("", _stage.Heard);
        _stage.Run(0.5f, frames: 3);
        Assert.Equal("start:b finish:play", _stage.Heard);
        _stage.Scripts.Run("play:Stop() play:ReleaseResource() play:ReleaseResource()");
        Assert.Equal("release:b release:a release:c", _stage.Heard);
        Assert.False(_stage.KeepsTables);
        Assert.Empty(_stage.Scripts.Errors);
    }

    [Theory]
    [InlineData("function on.b() play:ReleaseResource() end", "start:a start:b release:a release:b start:c", true)]
    [InlineData("on['release b'] = function() play:ReleaseResource() end function on.c() play:ReleaseResource() end",
        "start:a start:b start:c release:b release:a release:c finish:play", false)]
    [InlineData("function on.b(event) event:Finish() error('on purpose') end", "start:a start:b start:c", true)]
    [InlineData("function on.b() GameObject.Find('play'):DestroyNow() end", "start:a start:b", false)]
    [InlineData("function on.b() GameObject.Find('play'):Destroy() end", "start:a start:b", false)]
    [InlineData("function on.b() play:Stop() end function on.finish() play:ReleaseResource() end",
        "start:a start:b finish:play release:a release:b start:c", true)]
    public void ScriptsEndThingsFromInsideAnyCall(string script, string heard, bool keeps)
    {
        foreach (string name in (string[])["a", "b", "c"])
            _stage.AddStep(_stage.Drama, name);
        _stage.Scripts.Run(script);
        _stage.Begin();
        _stage.Run(0.1f, frames: 2);
        Assert.Equal("init:play " + heard, _stage.Heard);
        Assert.Equal(keeps, _stage.KeepsTables);
    }

    [Fact]
    public void NothingIsHeardOfADramaThatIsDestroyedBetweenItsFrames()
    {
        _stage.AddStep(_stage.Drama, "a");
        _stage.AddStep(_stage.Drama, "b", delay: 1f);
        _stage.Begin(0.5f);
        _stage.Scripts.Run("GameObject.Find('play'):Destroy()");
        _stage.Run(1f, frames: 2);
        Assert.Equal("init:play start:a", _stage.Heard);
    }

    [Fact]
    public void EventsBelowOneThatIsEndedInItsSleepStillPlay()
    {
        CGLuaEventCustomer a = _stage.AddStep(_stage.Drama, "a"), b = _stage.AddStep(a.Transform, "b");
        _stage.AddStep(b.Transform, "c");
        _stage.Begin();
        _stage.Run(0.1f);
        Assert.False(b.GameObject.ActiveSelf);
        b.Finish();
        _stage.Run(0.1f);
        Assert.Equal("init:play start:a start:c", _stage.Heard);
    }

    [Fact]
    public void DramaEndsWithoutWhatHasBeenDestroyed()
    {
        CGLuaEventCustomer a = _stage.AddStep(_stage.Drama, "a");
        _stage.Begin();
        a.GameObject.Destroy();
        _stage.Run(0.1f);
        Assert.Equal("init:play start:a finish:play", _stage.Heard);
        _stage.Scripts.Run("play:ReleaseResource()");
        Assert.Equal("release:a", _stage.Heard);
    }

    [Fact]
    public void EventsOfAnotherObjectPlayAlong()
    {
        Transform elsewhere = new GameObject("elsewhere").Transform;
        _stage.AddStep(elsewhere, "guest", delay: 1f);
        Stage.Add<WEventPlayOther>(_stage.Drama, "empty").eventObj = new();
        Stage.Add<CGLuaEventPlayOther>(_stage.Drama, "other").mEventName = "more";
        _stage.Scripts.Run("""
            function on.CGLuaEventPlayOther(event, params) event:SetEvent(GameObject.Find(params.event == "more" and "elsewhere")) end
            function on.guest(event) event:Finish() end
            """);
        _stage.Begin(0.1f);
        _stage.Run(0.5f);
        Assert.Equal("init:play start:CGLuaEventPlayOther", _stage.Heard);
        _stage.Run(0.5f, frames: 2);
        Assert.Equal("start:guest finish:play", _stage.Heard);
        _stage.Scripts.Run("play:ReleaseResource()");
        Assert.Equal("release:guest release:CGLuaEventPlayOther", _stage.Heard);
    }

    [Fact]
    public void DramaCannotBeAnEventItself()
    {
        _stage.AddStep(_stage.Drama, "a");
        _stage.Drama.GameObject.AddComponent<CGLuaEventWaitLoading>();
        _stage.Begin();
        Assert.Contains("Drama can't have Event too:play", _stage.Scripts.Errors);
    }
}
