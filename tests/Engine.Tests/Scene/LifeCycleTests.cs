using System.Collections;
using Engine.Rendering;
using Engine.Rendering.Lighting;
using Engine.Rendering.Materials;
using Engine.Scene.Saving;
using Engine.UI.Canvases;
using Engine.UI.Events;

namespace Engine.Tests.Scene;

public sealed class LifeCycleTests : IDisposable
{
    private static readonly List<string> Calls = [];

    private readonly World _world = new();

    public LifeCycleTests() => Calls.Clear();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ObjectsThatOtherThreadsAskedForLastEndWithTheWorld()
    {
        GameObject? late = null;
        MainThread.Post(() => late = new("late"));
        _world.Dispose();
        Assert.NotNull(late);
        Assert.False(late.Exists());
    }

    [Fact]
    public void LateAnswerOfAThreadDoesNotReachTheNextWorld()
    {
        using ManualResetEventSlim isOver = new();
        using MemoryStream held = new();
        bool hasRun = false;
        Thread late = new(() =>
        {
            isOver.Wait();
            MainThread.Post(() => hasRun = true, held);
            Messages.Post("receiver", nameof(ScriptComponent.OnDisable), "");
        });
        late.Start();
        using World next = new();
        new GameObject("receiver").AddComponent<Recorder>();
        isOver.Set();
        late.Join();
        next.RunFrame(0.02f);
        Assert.False(hasRun);
        Assert.False(held.CanRead);
        Assert.DoesNotContain("disable", Calls);
    }

    [Fact]
    public void CallbacksComeInOrderAndOnlyWhileActive()
    {
        GameObject parent = new("parent");
        parent.SetActive(false);
        GameObject child = new("child");
        child.Transform.SetParent(parent.Transform);
        child.AddComponent<Recorder>();
        _world.RunFrame(0.02f);
        Assert.Empty(Calls);

        parent.SetActive(true);
        Assert.Equal(["create", "enable"], Calls);
        _world.RunFrame(0.02f);
        Assert.Equal(["create", "enable", "start", "fixed", "frame", "late"], Calls);

        Calls.Clear();
        child.GetComponent<Recorder>()!.Enabled = false;
        _world.RunFrame(0.02f);
        child.GetComponent<Recorder>()!.Enabled = true;
        _world.RunFrame(0f);
        parent.Destroy();
        Assert.False(child.Exists());
        Assert.Same(child, child.GetComponent<Recorder>()!.GameObject); // whole until the frame ends
        _world.RunFrame(0f);
        Assert.Equal(["disable", "enable", "frame", "late", "frame", "late", "disable", "destroy"], Calls);
        Assert.Throws<DestroyedObjectException>(() => child.Transform);
    }

    [Fact]
    public void RefusedComponentLeavesItsObjectAsItWas()
    {
        GameObject plain = new("plain");
        Assert.Throws<ArgumentException>(() => plain.AddComponent(typeof(Engine.UI.Elements.Graphic))); // abstract, and needs another component
        Assert.Equal(typeof(Transform), plain.Transform.GetType());
    }

    [Fact]
    public void ComponentGoesWithTheOneThatItCannotDoWithout()
    {
        GameObject panel = new("panel", typeof(Recorder), typeof(GraphicRaycaster));
        panel.GetComponent<Canvas>()!.Destroy();
        _world.RunFrame(0.02f);
        Assert.Null(panel.GetComponent<GraphicRaycaster>());
        Assert.NotNull(panel.GetComponent<Recorder>());
    }

    [Fact]
    public void ExceptionEndsOnlyItsCallback()
    {
        int errors = Log.ErrorCount;
        new GameObject("bad", typeof(Thrower));
        Recorder good = new GameObject("good").AddComponent<Recorder>();
        _world.RunFrame(0f);
        _world.RunFrame(0f);
        Assert.Equal(2, Calls.Count(call => call == "frame"));
        Assert.Equal(errors + 3, Log.ErrorCount); // one at creation, one each frame
        Assert.True(good.IsActiveAndEnabled);

        _world.System<FaultySystem>();
        _world.RunFrame(0.1f);
        _world.RunFrame(0.1f);
        Assert.Equal(4, Calls.Count(call => call == "frame"));
    }

    [Fact]
    public void FaultyListenerKeepsNoObjectFromGoing()
    {
        GameObject parent = new("parent"), child = parent.Transform.AddChild("child").GameObject;
        bool isTold = false;
        child.Destroying += () => throw new InvalidOperationException("on purpose");
        child.Destroying += () => isTold = true;
        parent.Destroy();
        _world.RunFrame(0.02f);
        Assert.True(isTold);
        Assert.True(parent.IsGone && child.IsGone);
    }

    [Fact]
    public void ComponentThatDisablesItselfInStartGetsNoFrame()
    {
        new GameObject("object").AddComponent<Recorder>().AtStart = recorder => recorder.Enabled = false;
        _world.RunFrame(0f);
        Assert.Equal(["create", "enable", "start", "disable"], Calls);
    }

    [Fact]
    public void RoutinesWaitForWhatTheyYieldAndEndWithTheirObject()
    {
        Recorder owner = new GameObject("owner").AddComponent<Recorder>();
        Calls.Clear();
        bool isDisposed = false;

        IEnumerator Inner()
        {
            Calls.Add("inner");
            yield return Wait.Seconds(1f);
            Calls.Add("inner end");
        }

        IEnumerator Outer()
        {
            try
            {
                yield return owner.StartRoutine(Inner());
                Calls.Add("outer");
                yield return null;
                yield return Wait.Seconds(float.MaxValue);
                Calls.Add("never");
            }
            finally
            {
                isDisposed = true;
            }
        }

        owner.Enabled = false; // a switched-off component keeps its routines, an inactive object doesn't
        Calls.Clear();
        Routine outer = owner.StartRoutine(Outer());
        Assert.Equal(["inner"], Calls);
        _world.RunFrame(0.5f);
        Assert.Equal(["inner"], Calls);
        _world.RunFrame(0.6f);
        Assert.Equal(["inner", "inner end", "outer"], Calls);
        for (int i = 0; i < 5; i++)
            _world.RunFrame(1000f);
        Assert.False(outer.IsDone);
        owner.GameObject.SetActive(false);
        Assert.True(outer.IsDone && isDisposed);
    }

    [Fact]
    public void RoutineStartedInAFrameGoesOnInTheNext()
    {
        IEnumerator Steps()
        {
            Calls.Add("first");
            yield return null;
            Calls.Add("second");
        }

        new GameObject("owner").AddComponent<Recorder>().AtStart = recorder => recorder.StartRoutine(Steps());
        _world.RunFrame(0f);
        Assert.DoesNotContain("second", Calls);
        _world.RunFrame(0f);
        Assert.Contains("second", Calls);
    }

    [Fact]
    public void DelayedCallsRunOnInactiveObjectsButNotAtTimeScaleZero()
    {
        Recorder owner = new GameObject("owner").AddComponent<Recorder>();
        Calls.Clear();
        owner.GameObject.SetActive(false);
        Calls.Clear();
        owner.CallLater(owner.Note, 0.1f);
        Clock.TimeScale = 0f;
        _world.RunFrame(1f);
        Assert.True(owner.IsCallPending(owner.Note));
        Clock.TimeScale = 1f;
        _world.RunFrame(1f);
        Assert.Equal(["note"], Calls);
    }

    [Fact]
    public void ObjectsThatSurviveAreTheOnlyOnesLeftAfterASceneLoad()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        File.WriteAllText(Path.Combine(folder, "next.scene.json"), "\uFEFF" + """{ "objects": [ { "name": "new" } ] }"""); // as editors on Windows write it
        File.WriteAllText(Path.Combine(folder, "broken.scene.json"), """{ "objects": [ { "name": 7 } ] }""");
        Engine.Assets.BuiltInResources.Mount(folder);
        GameObject kept = new("kept") { SurvivesSceneLoads = true }, dropped = new("dropped");

        _world.LoadScene("broken");
        _world.RunFrame(0f);
        Assert.True(dropped.Exists());
        _world.LoadScene("next");
        Assert.True(dropped.Exists());
        _world.RunFrame(0f);
        Assert.True(kept.Exists());
        Assert.False(dropped.Exists());
        Assert.NotNull(GameObject.Find("new"));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void SettingsOfASceneEndWithIt()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        File.WriteAllText(Path.Combine(folder, "next.scene.json"), """{ "objects": [] }""");
        Engine.Assets.BuiltInResources.Mount(folder);
        int shadows = Quality.ShadowMapSize;
        World? next = null;
        for (int i = 0; i < 2; i++)
        {
            (RenderSettings.Fog, RenderSettings.FogEnd, Gizmos.AreShown, Quality.ShadowMapSize) = (true, 5f, true, 512);
            LightmapSettings.Lightmaps = [new()];
            Shader.SetGlobalFloat("_Wetness", 1f);
            if (i == 0)
                _world.LoadSceneNow("next");
            else
                next = new();
            Assert.Equal((false, 300f, false, 512), (RenderSettings.Fog, RenderSettings.FogEnd, Gizmos.AreShown, Quality.ShadowMapSize));
            Assert.Empty(LightmapSettings.Lightmaps);
            Assert.Equal(0f, Shader.GetGlobalFloat("_Wetness"));
        }
        next?.Dispose();
        Quality.ShadowMapSize = shadows;
        Directory.Delete(folder, recursive: true);
    }

    private sealed class Recorder : ScriptComponent
    {
        [NotSaved]
        public Action<Recorder>? AtStart;

        public override void OnCreate() => Calls.Add("create");

        public override void OnEnable() => Calls.Add("enable");

        public override void OnStart()
        {
            Calls.Add("start");
            AtStart?.Invoke(this);
        }

        public override void OnFrame() => Calls.Add("frame");

        public override void OnLateFrame() => Calls.Add("late");

        public override void OnFixedStep() => Calls.Add("fixed");

        public override void OnDisable() => Calls.Add("disable");

        public override void OnDestroy() => Calls.Add("destroy");

        public void Note() => Calls.Add("note");
    }

    private sealed class FaultySystem : FrameSystem
    {
        public override void BeginFrame() => throw new InvalidOperationException("on purpose");
    }

    private sealed class Thrower : ScriptComponent
    {
        public override void OnCreate() => throw new InvalidOperationException("on purpose");

        public override void OnFrame() => throw new InvalidOperationException("on purpose");
    }
}
