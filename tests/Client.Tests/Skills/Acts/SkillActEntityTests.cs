/*
 * Drives acts through simulated frames and checks what their events were told. Play puts a
 * SkillActEntity on the unit's model, initialises it from the act text and adds the Witness
 * events; Run then moves the clock by one frame. Witnesses write into the shared list _heard, so
 * its order is the order of calls, and tests slice it to see what the latest frame added. Two
 * tests go through ActPlayer or the unit's own act instead, to check who cleans up when an owner
 * goes.
 */
using Client.Fx.Surfaces;
using Client.Skills.Acts;
using Client.Skills.Acts.Events;
using Client.Skills.Units;

namespace Client.Tests.Skills.Acts;

public sealed class SkillActEntityTests : IDisposable
{
    private readonly World _world = new();
    /// <summary>
    /// Field initialisers run in textual order, so the world exists before this model object is
    /// made.
    /// </summary>
    private readonly SkillPreviewActorBuilder _unit = new(new GameObject("somebody"));
    private readonly List<string> _heard = [];

    public void Dispose() => _world.Dispose();

    [Fact]
    public void EventsTakeTheirTurnsAndTheActKeepsItsLength()
    {
        // The act lasts 2 seconds, with a pause from 0.5 to 1 as its own event. The witnesses
        // start at 0.2 and 3, the latter beyond the act's end.
        SkillActEntity act = Play("2\n13\n{\"StartTime\":0.5,\"Duration\":0.5}", new Witness(_heard, 0.2f, _unit), new Witness(_heard, 3f, _unit));
        act.Play(0.1f, effectLevel: 1);
        // The delay of 0.1 comes off first: 0.25 leaves 0.15 on the clock, short of 0.2, so
        // nothing has triggered yet.
        Run(0.25f);
        Assert.Equal(["play", "play"], _heard);
        Run(0.1f);
        Assert.Equal("0.2 at speed 1.33", Assert.Single(_heard[2..]));
        Run(0.3f); // 0.55 on the clock
        Assert.Equal(["pause True", "pause True"], _heard[3..]);
        Run(0.5f);
        Assert.Equal(["pause False", "pause False"], _heard[5..]);
        // The clock goes from 1.05 to 2.05 and so passes the length of 2.
        Run(1f);
        Assert.Equal(["end"], _heard[7..]); // the other one hasn't begun
        Assert.False(act.Enabled);
    }

    [Fact]
    public void EventThatFailsCostsNothingButItself()
    {
        // The first witness notes its trigger before it throws. The second frame shows that the
        // failed event isn't triggered again.
        Play("1", new Witness(_heard, 0f, _unit) { Does = static () => throw new InvalidOperationException("on purpose") }, new Witness(_heard, 0.1f, _unit)).Play(0f, effectLevel: 3);
        Run(0.2f);
        Run(0.2f);
        Assert.Equal(["play", "play", "0 at speed 1", "0.1 at speed 1"], _heard);
    }

    [Fact]
    public void NothingBeginsOnceTheActHasEnded()
    {
        // Both start at 0, so the first one's trigger stops the act in the very frame in which the
        // second is due.
        SkillActEntity act = Play("1", new Witness(_heard, 0f, _unit), new Witness(_heard, 0f, _unit));
        ((Witness)act.GetSkillActs()[0]).Does = act.Stop;
        act.Play(0f, effectLevel: 3);
        Run(0.1f);
        Assert.Equal(["play", "play", "0 at speed 1", "end"], _heard);
    }

    [Fact]
    public void GivenTargetsCountWhereNobodyIsOnDisplay()
    {
        SkillPreviewActorBuilder target = new(new GameObject("target"));
        SkillActEntity act = Play("1\n24\n{}");
        act.SetTarget([target]);
        act.Play(0f, effectLevel: 3);
        Run(0.1f);
        Assert.NotNull(target.GetModelObject().GetComponent<TweenShaderEffect>());
    }

    [Fact]
    public void ModelStaysWhenItsActPlayerGoes()
    {
        GameObject model = new("model");
        ActPlayer player = model.AddComponent<ActPlayer>();
        string path = SkillActFactory.GetActPath("growth");
        SkillActFactory.SaveText(path, "5\n15\n{\"Scale\":2,\"Duration\":5}");
        Assert.Equal(5f, player.Play("growth", []));
        Run(0.5f);
        Run(0.5f);
        Assert.NotEqual(Vector3.One, model.Transform.LocalScale);
        // Both players scale the same model, so removing one must not undo the scale the other
        // still holds.
        ActPlayer other = model.AddComponent<ActPlayer>(); // of another script
        other.Play("growth", []);
        other.DestroyNow();
        Run(0.1f);
        Assert.NotEqual(Vector3.One, model.Transform.LocalScale);
        player.DestroyNow();
        Run(0.1f);
        Assert.Equal((true, Vector3.One), (model.Exists() && model.ActiveSelf, model.Transform.LocalScale));
        SkillActFactory.DeleteFile(path);
    }

    [Fact]
    public void WhoeverGoesTakesTheActAlong()
    {
        _unit.InitSkillAct(new());
        SkillActEntity first = _unit.GetSkillAct()!;
        first.AddSkillActComponent(new Witness(_heard, 5f, _unit));
        // A second InitSkillAct replaces the act and releases the events of the first.
        _unit.InitSkillAct(new());
        Assert.Equal(["release"], _heard);
        _unit.GetSkillAct()!.AddSkillActComponent(new Witness(_heard, 5f, _unit));
        _unit.GetModelObject().Destroy();
        Run(0.1f);
        Assert.Equal(["release", "release"], _heard);
    }

    private SkillActEntity Play(string text, params SkillPerformEvent[] events)
    {
        SkillActEntity act = _unit.GetModelObject().AddComponent<SkillActEntity>();
        act.Init(SkillActionJson.Parse(text), _unit);
        foreach (SkillPerformEvent added in events)
            act.AddSkillActComponent(added);
        return act;
    }

    private void Run(float seconds) => _world.RunFrame(seconds);

    /// <summary>Notes what it is told.</summary>
    private sealed class Witness(List<string> heard, float startTime, SkillPreviewActorBuilder owner)
        : SkillPerformEvent(new PerformCallbackData { StartTime = startTime }, owner)
    {
        // Runs inside the trigger, after the note is written, so a throw or a stop still leaves
        // its trace.
        public Action? Does { get; set; }

        public override void OnPlay(float delay)
        {
            base.OnPlay(delay);
            heard.Add("play");
        }

        protected override void OnTrigger()
        {
            // The invariant culture keeps the decimal point on any machine, and two decimals make
            // 1.33 comparable as text.
            heard.Add(FormattableString.Invariant($"{StartTime} at speed {Speed:0.##}"));
            Does?.Invoke();
        }

        public override void SetPaused(bool paused) => heard.Add($"pause {paused}");

        protected override void End() => heard.Add("end");

        public override void Release() => heard.Add("release");

        public override SkillPerformEventData? GetData() => null;
    }
}
