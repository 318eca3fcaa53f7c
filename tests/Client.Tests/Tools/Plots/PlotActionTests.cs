using Client.Actors.Looks;
using Client.Tests.Actors.Looks;
using Client.Tests.Lua;
using Client.Tests.Res;
using Engine.Animation;
using Engine.Rendering.Renderers;
using Engine.UI.Elements;
using Tools.Plots;
using Tools.Plots.Events;
using Tools.Plots.Records;

namespace Client.Tests.Tools.Plots;

/// <summary>What events do to the speaker and to the dialogue.</summary>
public sealed class PlotActionTests : IDisposable
{
    private readonly ScriptHost _log = new();
    private readonly ResourceWorld _world = new();
    private readonly PlotFiles _files = new();
    private readonly GameObject _speaker = new("speaker");
    private readonly Renderer _eyes;
    private readonly ActionComponent _actor;
    private readonly PlotMgr _plot = new GameObject("plot").AddComponent<PlotMgr>();

    public PlotActionTests()
    {
        _speaker.SetActive(false);
        _actor = _speaker.AddComponent<ActionComponent>();
        _actor.animations = [Movement("idle", 4f), Movement("bow", 2f), Movement("wave", 3f)];
        Child(_speaker, "pa_position");
        _eyes = FaceTests.AddPart(_speaker, "eye", "_Tile");
        _speaker.SetActive(true);
        _speaker.AddComponent<PlayerWink>();
        _plot.SetPlayer(_speaker);
    }

    public void Dispose()
    {
        _files.Dispose();
        _world.Dispose();
        _log.Dispose();
    }

    [Theory]
    [InlineData(1f, "@bow", 0.5f)]
    [InlineData(2f, "@wave", 0f)]
    [InlineData(4f, "@wave", 2f / 3f)]
    [InlineData(5f, "", 0f)]
    public void MovementsFollowEachOther(float elapsed, string name, float fraction)
    {
        var movements = (PlotAnimAction)_plot.AddEventItem(PlotEventType.Anim)!;
        movements.animations = ["@bow", "@wave"];
        Assert.Equal(name, movements.GetAnimationAt(elapsed, out float found));
        Assert.Equal(fraction, found, 1e-6);
        Assert.Equal(5f, movements.GetTotalLength());
        movements.animations = ["@bow", "@unknown"];
        Assert.Equal(1f, movements.GetTotalLength());
    }

    [Fact]
    public void SpeakerIsPosedByHandOrMovesByHimselfAndThenIdles()
    {
        PlotData data = new() { defaultAnim = "@wave" };
        data.AddEvent(new PlotAnimEventData { animations = ["@bow"] });
        data.AddEvent(new PlotAnimEventData { animations = ["@idle"] }); // one is enough
        _plot.ReadPlotData(data);
        Assert.Single(_plot.events);

        _plot.SetRunningTime(0.5f);
        _plot.SetRunningTime(1.5f);
        Assert.Equal(("bow", 0.75f, 0f), (_actor.m_kinetControl!.Current!.clipName, _actor.GetCurrentClipPosition(), _actor.GetSpeed()));

        _plot.Play();
        Assert.Equal("@bow", MovementAfter(1f));
        Assert.Equal(0.5f, _actor.GetCurrentClipPosition(), 0.03); // never restarted
        Assert.Equal("@wave", MovementAfter(1.2f));
        Assert.Equal("@wave", _plot.SavePlotData().defaultAnim);
    }

    [Fact]
    public void EyesKeepAPictureForAWhile()
    {
        PlotData data = new();
        data.AddEvent(new PlotEyesActionData { startTime = 1f, duration = 2f, para = 3f });
        _plot.ReadPlotData(data);
        Assert.Equal([0f, 3f, 3f, 0f, 0f, 3f, 0f], new[] { 0.5f, 1f, 2f, 3.5f, 2f, 2.1f, 0f }.Select(PictureAt)); // back again with the second step
        _plot.events[0].LoadData(new PlotMouthActionData { duration = 9f, para = 5f });
        Assert.Equal((3f, 9f), (((PlotEyesAction)_plot.events[0]).para, ((PlotEyesAction)_plot.events[0]).duration));
    }

    [Fact]
    public void EffectHangsOnTheSpeakerWhileItLasts()
    {
        _files.WriteSheets(("G-怪物表", "#monster_new_cfg\nid\ncard_id\nname_test"), ("Y-语言表", "#language_new_cfg\nid\ntext"), ("Z-资源表", "#res_cfg\nid 5\nres arts/fx/Glow.template"));
        PlotDataExporter.LoadTables();
        _world.Write("arts/fx/glow.template.qvrext", "arts/fx/glow.template.json", """{ "name": "glow" }""");
        PlotData data = new();
        data.AddEvent(new PlotEffectActionData { startTime = 1f, duration = 2f, effectResId = 5, bindPoint = "pa_position" });
        _plot.ReadPlotData(data);
        _plot.SetRunningTime(2f);
        _plot.SetRunningTime(2.5f);
        Transform place = _speaker.Transform.Find("pa_position")!;
        Assert.Equal(1, place.ChildCount);
        Assert.Equal(5, ((PlotEffectActionData)_plot.SavePlotData().GetEvents()[0]).effectResId);

        ((PlotEffectAction)_plot.events[0]).effectTemplate = new("other");
        _plot.SetRunningTime(2.6f);
        _world.RunFrames(1);
        Assert.Equal("other", Assert.Single(place.GetComponentsInChildren<Transform>().Skip(1)).Name);
        Assert.Equal(0, ((PlotEffectActionData)_plot.SavePlotData().GetEvents()[0]).effectResId);
        Assert.Equal("需要添加特效资源到ResPathConfig.xls表,other", Assert.Single(_log.Errors));

        _plot.ReadPlotData(new());
        _world.RunFrames(1);
        Assert.Equal(0, place.ChildCount);
    }

    [Fact]
    public void SomebodyThrowsAWordIn()
    {
        _files.WriteSheets(("sheet", "#language_cfg\nid\t1\t2\ntext\tMei\tListen, %s!"));
        PlotDataExporter.LoadSheet(["sheet.xls", "#language_cfg", "id", "text"]);
        GameObject ui = new("ui"), dialog = Child(ui, "dialog"), bubble = new("bubble"), panel = Child(bubble, "bg");
        Text words = Child(panel, "descride_text").AddComponent<Text>(), name = Child(panel, "name_text").AddComponent<Text>();
        Assert.Null(_plot.AddEventItem(PlotEventType.SpeakOnSide));
        _plot.SetUi(ui);
        _plot.SetspeakOther(bubble);
        PlotData data = new();
        data.AddEvent(new PlotSpeakOnSideActionData { startTime = 1f, duration = 2f, nameId = 1, contentId = 2, solo = true, insertHostName = true });
        _plot.ReadPlotData(data);
        _plot.Play();
        Assert.Equal((false, true), (bubble.ActiveSelf, dialog.ActiveSelf));
        _plot.SetRunningTime(1.5f);
        Assert.Equal((true, false), (bubble.ActiveSelf, dialog.ActiveSelf));
        Assert.Equal(("Mei", "Listen, 主角名字占位!"), (name.Content, words.Content));
        _plot.SetRunningTime(4f);
        Assert.Equal((false, false), (bubble.ActiveSelf, dialog.ActiveSelf));
        _plot.Stop();
        Assert.True(dialog.ActiveSelf);
        Assert.Equal("找不到SpeakOnSide的需要的ui", Assert.Single(_log.Errors));
    }

    private static AnimationData Movement(string name, float length)
        => new() { Action = "@" + name, clipName = name, clip = new() { Name = name, Length = length, WrapMode = WrapMode.Loop } };

    private static GameObject Child(GameObject parent, string name)
    {
        GameObject child = new(name);
        child.Transform.SetParent(parent.Transform);
        return child;
    }

    private float PictureAt(float time)
    {
        _plot.SetRunningTime(time);
        return _eyes.Material!.GetFloat("_Tile");
    }

    private string MovementAfter(float seconds)
    {
        _world.RunFrames((int)MathF.Round(seconds / 0.02f));
        return _actor.GetCurrActionName();
    }
}
