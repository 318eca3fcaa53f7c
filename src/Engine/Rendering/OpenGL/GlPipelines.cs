using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine.Device;
using Engine.Rendering.Drawing;
using Silk.NET.OpenGL;
using Shader = Engine.Rendering.Materials.Shader;

namespace Engine.Rendering.OpenGL;

/// <summary>Has other cores compile what is drawn for the first time.</summary>
/// <remarks>
/// They put its programs together, some milliseconds each, and the main thread uses those. The software renderer compiles a program only
/// when something is drawn with it, and again for other textures, targets and states. That takes up to 0.1 s each time, and the result
/// belongs to one context. But it is kept on disk, too, where the main thread finds what another one has compiled.
/// </remarks>
internal sealed class GlPipelines : IDisposable
{
    /// <remarks>More would be little quicker, and each keeps some megabytes.</remarks>
    private const int MostThreads = 4;

    /// <summary>Seconds that a frame may wait for programs, most of which take less.</summary>
    private const float WaitingShare = 0.007f;

    /// <summary>Seconds that a frame may spend on results.</summary>
    private const float ResultsShare = 0.004f;

    private readonly OpenGLDevice _device;
    private readonly GL _gl;
    private readonly GameWindow _window;
    private readonly GlStage _stage;
    private readonly List<int> _state = [];
    private readonly Dictionary<(Shader, int Pass, ulong Keywords), ProgramOrder> _ordered = [];
    private readonly Dictionary<string, GlPipeline?> _all = []; // none: what the first frame shows, which has been there before
    private readonly Dictionary<GlProgram, (GLEnum Format, byte[] Bytes)> _saved = [];
    private readonly ConcurrentQueue<ProgramOrder> _wantedPrograms = [], _programs = [];
    private readonly ConcurrentQueue<GlPipeline> _wanted = [], _compiled = [];
    private readonly SemaphoreSlim _orders = new(0); // one for each that is wanted
    private readonly List<(Thread Thread, GlContext Context)> _workers = [];
    private volatile bool _isEnding;
    private int _frame, _wantedCount, _missing;
    private TimeSpan _waited; // in this frame
    private bool _lacksProgram; // this frame

    public GlPipelines(OpenGLDevice device, GL gl, GameWindow window)
    {
        _device = device;
        _gl = gl;
        _window = window;
        _stage = new(gl);
    }

    /// <summary>Which part of what was wanted until now is there.</summary>
    public float ReadyShare => 1f - (_missing + (IsBehind ? 1 : 0)) / (_wantedCount + 1f);

    /// <summary>Whether the last picture lacks something whose program wasn't there.</summary>
    public bool IsBehind { get; private set; }

    /// <summary>Whether a program comes from another thread, now or in one of the next frames.</summary>
    public bool Builds(in DrawCommand command, ulong keywords)
    {
        if (IsNeededNow(command))
            return false;
        if (!_ordered.TryGetValue((command.Shader, command.Pass, keywords), out ProgramOrder? order))
        {
            _ordered.Add((command.Shader, command.Pass, keywords), order = new(_device, command.Shader, command.Pass, keywords));
            _wantedPrograms.Enqueue(order);
            _orders.Release();
        }
        long start = Stopwatch.GetTimestamp();
        double left = command.StandIn is null ? Math.Max(WaitingShare - _waited.TotalSeconds, 0.0) : 0.0;
        if (order.IsBuilt.Wait(TimeSpan.FromSeconds(left)))
            TakePrograms();
        else
            _lacksProgram = true;
        _waited += Stopwatch.GetElapsedTime(start);
        return true;
    }

    /// <summary>Whether the next draw causes no halt. If it would, it soon won't any more.</summary>
    public bool IsReady(in DrawCommand command, ulong keywords, GlProgram program, PrimitiveType kind, int channels, GlTargetKind target)
    {
        GlPipeline.Note(_gl, program, kind, channels, target, _state);
        ReadOnlySpan<char> state = MemoryMarshal.Cast<int, char>(CollectionsMarshal.AsSpan(_state));
        if (_all.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(state, out GlPipeline? known))
            return known is null || (known.IsReady |= IsNeededNow(command)); // what this thread has drawn once never halts it again
        string key = new(state);
        _all[key] = known = IsNeededNow(command) ? null : new(program, command.Shader, SavedFormOf(program), key);
        if (known is null)
            return true;
        _missing++;
        _wantedCount++;
        _wanted.Enqueue(known);
        _orders.Release();
        return false;
    }

    public void BeginFrame()
    {
        _frame++;
        if (_workers.Count < Math.Clamp(Environment.ProcessorCount / 2, 1, MostThreads)) // one after the other, since a context takes a while, too
            AddWorker();
        TakePrograms();
    }

    /// <summary>Takes over what the other threads have compiled, as much as there is time for.</summary>
    public void EndFrame()
    {
        (IsBehind, _lacksProgram, _waited) = (_lacksProgram, false, TimeSpan.Zero);
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalSeconds < ResultsShare && _compiled.TryPeek(out GlPipeline? next) && next.IsOnDisk)
        {
            _compiled.TryDequeue(out _);
            next.TakeOver(_stage);
            _missing--;
        }
    }

    public void Dispose()
    {
        _isEnding = true;
        _orders.Release(_workers.Count + 1);
        foreach ((Thread thread, GlContext context) in _workers)
        {
            thread.Join();
            context.Dispose();
        }
        TakePrograms();
        _stage.Delete();
        _orders.Dispose();
    }

    /// <summary>Whether it is drawn at once, even if that halts the game: it comes only once, or belongs to the first frame and was there before.</summary>
    private bool IsNeededNow(in DrawCommand command) => command.StandIn is null && (!command.MayWait || _frame <= 1);

    private (GLEnum Format, byte[] Bytes) SavedFormOf(GlProgram program)
    {
        if (!_saved.TryGetValue(program, out (GLEnum Format, byte[] Bytes) saved))
            _saved.Add(program, saved = program.Save(_gl));
        return saved;
    }

    private void AddWorker()
    {
        GlContext context = _window.AddContext();
        Thread thread = new(() => Work(context)) { IsBackground = true, Name = "shaders" };
        _workers.Add((thread, context));
        thread.Start();
    }

    private void Work(GlContext context)
    {
        GlStage? stage = context.Take() ? new(GL.GetApi(GameWindow.GetProcAddress)) : null; // without one, all is left to the main thread
        for (_orders.Wait(); !_isEnding; _orders.Wait())
        {
            if (_wantedPrograms.TryDequeue(out ProgramOrder? order)) // first, since nothing else begins without them
            {
                if (stage is not null)
                    Guard.Run(order, stage.Gl, static (order, gl) => order.Build(gl));
                _programs.Enqueue(order);
                order.IsBuilt.Set();
            }
            else if (_wanted.TryDequeue(out GlPipeline? wanted))
            {
                if (stage is not null)
                    Guard.Run(wanted, stage, static (wanted, stage) => wanted.CompileAside(stage));
                _compiled.Enqueue(wanted);
            }
        }
        stage?.Delete();
        context.Leave();
    }

    private void TakePrograms()
    {
        while (_programs.TryDequeue(out ProgramOrder? order))
            order.Deliver(_gl);
    }

    /// <summary>A program that another thread puts together.</summary>
    private sealed class ProgramOrder(OpenGLDevice device, Shader shader, int pass, ulong keywords)
    {
        private GlProgram? _program;
        private bool _isTried;

        public ManualResetEventSlim IsBuilt { get; } = new(initialState: false, spinCount: 0); // the time of the main thread is what is scarce

        public void Build(GL gl)
        {
            if (GlProgram.Compile(device, gl, shader, pass, keywords) is { } linked)
            {
                _program = GlProgram.Load(device, gl, shader, linked.Save(gl));
                linked.DeleteNow(gl);
            }
            _isTried = true;
            gl.UseProgram(0);
            gl.Finish(); // only then other contexts may use it
        }

        public void Deliver(GL gl)
        {
            Dictionary<ulong, IDisposable?> programs = shader.Passes[pass].Programs;
            if (programs.GetValueOrDefault(keywords) is GlProgram known && known.Device == device)
                _program?.Dispose(); // something couldn't wait for it
            else
                programs[keywords] = _isTried ? _program : GlProgram.Compile(device, gl, shader, pass, keywords);
        }
    }
}
