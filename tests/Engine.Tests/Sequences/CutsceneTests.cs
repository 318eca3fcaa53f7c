/*
 * Checks how a Cutscene drives the actions placed below it: when each is triggered, updated, held
 * and ended, and what happens when one throws, vanishes or stops the show from within. The notes
 * made by Add write into one shared list, so a single string shows the order across actions. A
 * test moves time on with Run, then compares and empties that list through Heard.
 */
using Engine.Sequences;

namespace Engine.Tests.Sequences;

public sealed class CutsceneTests : IDisposable
{
    private readonly World _world = new();
    private readonly Cutscene _cutscene = new GameObject("cutscene").AddComponent<Cutscene>();
    private readonly List<string> _heard = [];

    public CutsceneTests()
    {
        _cutscene.Ended.AddListener(() => _heard.Add("over"));
        Add("b", 1f, 1f);
        Add("a", 0f, 1f);
        Add("c", 1.5f, 2f);
    }

    private string Heard
    {
        // Reading empties the list, so an assertion sees only what came since the last read. Tests
        // discard a read to skip events they don't check.
        get
        {
            string heard = string.Join(' ', _heard);
            _heard.Clear();
            return heard;
        }
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ActionsRunAtTheirTimesAndAgainNextTime()
    {
        Assert.Equal(3.5f, _cutscene.Duration);
        Run(4);
        Assert.Equal("", Heard);
        for (int i = 0; i < 2; i++)
        {
            _cutscene.Play();
            Run(1);
            Assert.Equal("+a a0", Heard);
            Run(4);
            // These four frames stand at 0.5, 1, 1.5 and 2 seconds. At 1 the ending a comes before
            // the starting b, and each action counts time from its own start.
            Assert.Equal("a0.5 -a +b b0 +c b0.5 c0 -b c0.5", Heard);
            Run(4);
            Assert.Equal("c1 c1.5 -c over", Heard);
            Assert.False(_cutscene.IsPlaying);
        }
    }

    [Fact]
    public void PausedAndStoppedInTheMiddle()
    {
        _cutscene.Play();
        Run(4);
        _ = Heard;
        _cutscene.Pause();
        Run(4);
        Assert.Equal("b held c held", Heard);
        _cutscene.Play();
        Run(1);
        Assert.Equal("b goes on c goes on -b c0.5", Heard);
        _cutscene.Stop();
        _cutscene.Stop();
        Run(1);
        Assert.Equal("-c over", Heard);
        _cutscene.Play();
        Run(1);
        _ = Heard;
        _cutscene.GameObject.Destroy(); // nothing may stay as it was for the scene alone
        Run(1);
        Assert.Equal("-a", Heard);
    }

    [Fact]
    public void FaultyOrLostActionsCostOnlyThemselves()
    {
        Add("faulty", 0f, 1f).IsFaulty = true;
        GameObject lost = Add("lost", 0f, 1f).GameObject;
        _ = _cutscene.Duration;
        lost.Destroy();
        _cutscene.Play();
        Run(2);
        Assert.Equal("+a +faulty a0 faulty0 a0.5 faulty0.5", Heard);
    }

    [Fact]
    public void AnActionMayEndItAll()
    {
        // Runs inside Trigger, after "+last" is noted. The stop comes before any time update, so
        // no "a0" appears, and restarting from here gives two whole rounds, not an endless chain.
        Add("last", 0f, 1f).OnTrigger = () =>
        {
            _cutscene.Stop();
            _cutscene.Play();
        };
        _cutscene.Play();
        Run(1);
        Assert.Equal("+a +last -a -last over +a +last -a -last over", Heard);
    }

    private Note Add(string name, float start, float duration)
    {
        GameObject place = new(name);
        place.Transform.SetParent(_cutscene.Transform);
        Note note = place.AddComponent<Note>();
        (note.StartTime, note.Duration, note.Heard) = (start, duration, _heard);
        return note;
    }

    private void Run(int frames)
    {
        // Half a second is exact in binary, so the times add up without error and print as 0.5 or
        // 1.5.
        for (int i = 0; i < frames; i++)
            _world.RunFrame(0.5f);
    }

    private sealed class Note : CutsceneAction
    {
        private string _name = "";

        public List<string> Heard = [];
        public bool IsFaulty;
        public Action? OnTrigger;

        public override void OnCreate() => _name = Name;

        public override void Trigger()
        {
            // Noted before the callback and the throw, so a faulty action still shows that it was
            // reached.
            Heard.Add("+" + _name);
            OnTrigger?.Invoke();
            Fail();
        }

        public override void UpdateTime(float time, float frameTime)
        {
            Heard.Add(FormattableString.Invariant($"{_name}{time}"));
            Fail();
        }

        public override void End() => Heard.Add("-" + _name);

        public override void Hold(bool isHeld) => Heard.Add($"{_name} {(isHeld ? "held" : "goes on")}");

        private void Fail()
        {
            if (IsFaulty)
                throw new InvalidOperationException("on purpose");
        }
    }
}
