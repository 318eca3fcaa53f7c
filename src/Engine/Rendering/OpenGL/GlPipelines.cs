using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine.Device;
using Engine.Rendering.Drawing;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>Has other cores compile what is drawn for the first time.</summary>
/// <remarks>
/// The software renderer compiles a shader when something is drawn with it, and again for other textures, targets and states. That takes
/// up to 0.1 s each time. It keeps the results on disk, where the main thread finds what another one has compiled.
/// </remarks>
internal sealed class GlPipelines : IDisposable
{
    /// <remarks>More would be little quicker, and each keeps some megabytes.</remarks>
    private const int MostThreads = 4;

    /// <summary>Seconds that a frame may spend on what is new.</summary>
    private const float NewShare = 0.007f;

    /// <summary>Seconds that a frame may spend on results.</summary>
    private const float ResultsShare = 0.004f;

    private readonly GL _gl;
    private readonly GlStage _stage;
    private readonly List<int> _state = [];
    private readonly Dictionary<string, GlPipeline?> _all = []; // none: what the first frame shows, which has been there before
    private readonly BlockingCollection<GlPipeline> _wanted = [];
    private readonly ConcurrentQueue<GlPipeline> _compiled = [];
    private readonly List<(Thread Thread, GlContext Context)> _workers = [];
    private int _frame, _wantedCount, _missing;
    private TimeSpan _spentOnNew; // in this frame
    private bool _wasBehind; // after the last frame, until something new comes in this one

    public GlPipelines(GL gl, GameWindow window)
    {
        _gl = gl;
        _stage = new(gl);
        for (int i = Math.Clamp(Environment.ProcessorCount / 2, 1, MostThreads); i > 0; i--)
        {
            GlContext context = window.AddContext();
            Thread thread = new(() => Compile(context)) { IsBackground = true, Name = "shaders" };
            _workers.Add((thread, context));
            thread.Start();
        }
    }

    /// <summary>Which part of what was wanted until now is there.</summary>
    public float ReadyShare => 1f - (_missing + (IsBehind ? 1 : 0)) / (_wantedCount + 1f);

    /// <summary>Whether a new shader was left out of the last picture, since its frame had no time left for that.</summary>
    public bool IsBehind { get; private set; }

    /// <summary>Whether this frame has time for a new shader. If not, that is left out, but never from two frames in a row.</summary>
    /// <param name="isKnown">Whether it counts as known if the first frame shows it.</param>
    public bool HasTime(bool isKnown)
    {
        IsBehind |= (_frame > 1 || !isKnown) && !_wasBehind && _spentOnNew.TotalSeconds > NewShare;
        _wasBehind = false;
        return !IsBehind;
    }

    /// <summary>Notes that something new has taken the time since a moment of <see cref="Stopwatch"/>.</summary>
    public void Spend(long since) => _spentOnNew += Stopwatch.GetElapsedTime(since);

    /// <summary>Whether the next draw causes no halt. If it would, it soon won't any more.</summary>
    public bool IsReady(in DrawCommand command, ulong keywords, GlProgram program, PrimitiveType kind, int channels, GlTargetKind target)
    {
        GlPipeline.Note(_gl, program, kind, channels, target, _state);
        ReadOnlySpan<char> state = MemoryMarshal.Cast<int, char>(CollectionsMarshal.AsSpan(_state));
        if (_all.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(state, out GlPipeline? known))
            return known is null or { IsReady: true };
        string key = new(state);
        _all[key] = known = _frame <= 1 && command.StandIn is null ? null : new(program, command.Shader, command.Pass, keywords & command.Shader.UsedKeywords[command.Pass], key);
        if (known is null)
            return true;
        _missing++;
        _wantedCount++;
        _wanted.Add(known);
        return false;
    }

    public void BeginFrame()
    {
        _frame++;
        (_wasBehind, IsBehind) = (IsBehind, false);
    }

    /// <summary>Takes over what the other threads have compiled, as much as there is time for.</summary>
    public void EndFrame()
    {
        _spentOnNew = TimeSpan.Zero; // here, since scripts may draw before the next frame begins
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
        while (_wanted.TryTake(out _)) { }
        _wanted.CompleteAdding();
        foreach ((Thread thread, GlContext context) in _workers)
        {
            thread.Join();
            context.Dispose();
        }
        _stage.Delete();
    }

    private void Compile(GlContext context)
    {
        GlStage? stage = context.Take() ? new(GL.GetApi(GameWindow.GetProcAddress)) : null; // without one, all is left to the main thread
        foreach (GlPipeline wanted in _wanted.GetConsumingEnumerable())
        {
            if (stage is not null)
                Guard.Run(wanted, stage, static (wanted, stage) => wanted.CompileAside(stage));
            _compiled.Enqueue(wanted);
        }
        context.Leave();
    }
}
