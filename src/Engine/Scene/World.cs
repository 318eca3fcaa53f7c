using Engine.Input;

namespace Engine.Scene;

/// <summary>The running world: its scene and the order of a frame. There is one at a time.</summary>
/// <remarks>The program steps it with real time; tests step it by hand, without window, graphics or sound.</remarks>
[ForScripts(OnlyMarked = true)]
public sealed partial class World : IDisposable
{
    /// <summary>More fixed steps than this in one frame would make a slow machine slower still.</summary>
    private const int MostFixedSteps = 20;

    /// <summary>Objects that make new ones when they are destroyed could go on for ever.</summary>
    private const int MostEndings = 10;

    /// <summary>Flows into the threads and tasks that a world starts, so that their late answers don't reach the next one.</summary>
    private static readonly AsyncLocal<World?> Starter = new();

    private static World? _current;

    private readonly List<EngineObject> _destroyed = [];
    private readonly Dictionary<Type, object> _active = [];
    private double _fixedTime;

    public World()
    {
        MainThread.Claim();
        _current?.Dispose();
        _current = this;
        Starter.Value = this;
        Search = new(Roots);
    }

    [ForScripts]
    public static World Current => _current ?? ThrowNone();

    /// <summary>Set by a component that wants the program to end after this frame.</summary>
    public bool WantsToQuit { get; private set; }

    /// <summary>How much of the next fixed step's time has passed already, from 0 to 1.</summary>
    [NotForScripts]
    public float FixedStepShare => (float)(_fixedTime / Clock.FixedStep);

    /// <summary>The world that started the calling thread or task, though it may have ended; else the running one, if any.</summary>
    internal static World? OfThread => MainThread.IsCurrent ? _current : Starter.Value ?? _current;

    internal WorldClock Clock { get; } = new();

    internal PlayerInput Input { get; } = new();

    internal SiblingList Roots { get; } = new();

    internal SceneSearch Search { get; }

    internal FrameLists Frames { get; } = new();

    internal RoutineScheduler Routines { get; } = new();

    internal DelayedCalls Delayed { get; } = new();

    internal PostedWork Posted { get; } = new();

    internal PostedWork PostedMessages { get; } = new();

    /// <summary>The components of a kind that are on in the running world; none when no world runs.</summary>
    public static ActiveList<T> Active<T>() where T : Component
    {
        if (_current is not { } world)
            return new();
        if (world._active.TryGetValue(typeof(T), out object? list))
            return (ActiveList<T>)list;
        ActiveList<T> created = new();
        world._active.Add(typeof(T), created);
        return created;
    }

    /// <summary>Runs one frame.</summary>
    /// <param name="seconds">Real time since the last frame.</param>
    public void RunFrame(float seconds)
    {
        Advance(seconds);
        Draw();
    }

    /// <summary>The first half of a frame: everything moves.</summary>
    /// <param name="seconds">Real time since the last frame.</param>
    public void Advance(float seconds)
    {
        MainThread.Assert();
        Clock.Advance(seconds);
        Input.BeginFrame();
        Posted.Run();
        PostedMessages.Run(withFollowing: false);
        LoadRequestedScene();
        RunSystems(static system => system.BeginFrame());

        RunFixedSteps();

        Frames.RunPendingStarts();
        Frames.Run(FramePhases.Frame);
        Delayed.Run();
        Routines.RunFrame();

        RunSystems(static system => system.Animate());

        Frames.RunPendingStarts();
        Frames.RunLate();

        RunSystems(static system => system.LayOut());
    }

    /// <summary>The second half of a frame: the picture, and what waits for its end.</summary>
    public void Draw()
    {
        RunSystems(static system => system.Render());

        Routines.RunFrameEnd();
        FinishDestructions();
    }

    /// <summary>Asks the program to end after this frame.</summary>
    [ForScripts]
    public void Quit() => WantsToQuit = true;

    /// <summary>Tells every component that the player has left the program or come back.</summary>
    public void Pause(bool isPaused) => Announce(component => component.OnPause(isPaused));

    /// <summary>Ends the world: announces the end, then destroys everything.</summary>
    public void Dispose()
    {
        if (_current != this)
            return;
        Announce(component => component.OnQuit());
        FinishDestructions();
        Posted.Run(); // somebody may wait for it
        for (int round = 0; Roots.Count > 0 && round < MostEndings; round++)
            DestroyScene(withSurvivors: true);
        ShutDownSystems();
        Posted.End();
        PostedMessages.End();
        _current = null;
    }

    /// <summary>Runs the immediate user interface; drawing calls this once it has drawn the cameras.</summary>
    internal void RunGui() => Frames.Run(FramePhases.Gui);

    internal void RunGizmos() => Frames.Run(FramePhases.DrawGizmos);

    internal void DestroyAtFrameEnd(EngineObject target) => _destroyed.Add(target);

    private void RunFixedSteps()
    {
        _fixedTime += Clock.FrameTime;
        for (int step = 0; _fixedTime >= Clock.FixedStep; step++)
        {
            if (step == MostFixedSteps)
            {
                _fixedTime = 0;
                break;
            }
            _fixedTime -= Clock.FixedStep;
            Frames.RunPendingStarts();
            Frames.Run(FramePhases.FixedStep);
            RunSystems(static system => system.FixedStep(Current.Clock.FixedStep));
        }
    }

    private void FinishDestructions()
    {
        for (int i = 0; i < _destroyed.Count; i++) // grows while callbacks destroy more
            _destroyed[i].FinishDestruction();
        _destroyed.Clear();
    }

    private void Announce(Action<ScriptComponent> call)
    {
        List<ScriptComponent> components = [];
        foreach (Transform root in Roots)
            root.GameObject.GetComponentsInChildren(components);
        foreach (ScriptComponent component in components)
            Guard.Run(component, call);
    }

    /// <remarks>By itself, so that <see cref="Current"/> is small enough for the loops that ask for it.</remarks>
    private static World ThrowNone() => throw new InvalidOperationException("no world is running");
}
