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
    private const int MostThreads = 2;

    /// <summary>Seconds after which a result is on disk.</summary>
    private const float WritingTime = 0.05f;

    /// <summary>Seconds that a frame may spend on results.</summary>
    private const float FrameShare = 0.008f;

    private readonly GL _gl;
    private readonly GlStage _stage;
    private readonly List<int> _state = [];
    private readonly Dictionary<string, GlPipeline?> _all = []; // none: what the first frame shows, which has been there before
    private readonly BlockingCollection<GlPipeline> _wanted = [];
    private readonly ConcurrentQueue<GlPipeline> _compiled = [];
    private readonly List<(Thread Thread, GlContext Context)> _workers = [];
    private int _frame, _missing;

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

    /// <summary>Whether something is still on its way.</summary>
    public bool IsBusy => _missing > 0;

    /// <summary>Whether the next draw causes no halt. If it would, it soon won't any more.</summary>
    public bool IsReady(in DrawCommand command, ulong keywords, GlProgram program, PrimitiveType kind, int channels, GlTargetKind target)
    {
        GlPipeline.Note(_gl, program, kind, channels, target, _state);
        ReadOnlySpan<char> state = MemoryMarshal.Cast<int, char>(CollectionsMarshal.AsSpan(_state));
        if (_all.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(state, out GlPipeline? known))
            return known is null or { IsReady: true };
        string key = new(state);
        _all[key] = known = _frame <= 1 ? null : new(program, command.Shader, command.Pass, keywords & command.Shader.UsedKeywords[command.Pass], key);
        if (known is null)
            return true;
        _missing++;
        _wanted.Add(known);
        return false;
    }

    /// <summary>Takes over what the other threads have compiled, as much as fits into a frame.</summary>
    public void BeginFrame()
    {
        _frame++;
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalSeconds < FrameShare
            && _compiled.TryPeek(out GlPipeline? next) && Stopwatch.GetElapsedTime(next.CompiledAt).TotalSeconds > WritingTime)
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
