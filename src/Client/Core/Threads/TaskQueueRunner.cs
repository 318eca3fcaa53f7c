using System.Collections;

namespace Client.Core.Threads;

/// <summary>Serves a <see cref="TaskQueue"/> once a frame, from the frame after its first on.</summary>
public sealed class TaskQueueRunner : ScriptComponent
{
    /// <summary>Seconds of real time after which a frame starts no further action; 0: no limit.</summary>
    public float ActionTimeLimit { get; set; }

    /// <summary>The most actions a frame runs; 0: no limit.</summary>
    public int ActionCountLimit { get; set; }

    /// <summary>The most routines a frame advances; 0: all.</summary>
    public int CoroutineCountLimit { get; set; }

    internal TaskQueue? Queue { get; set; }

    public override void OnStart() => StartRoutine(Serve());

    private IEnumerator Serve()
    {
        while (true)
        {
            yield return null;
            Queue?.StepActions();
            Queue?.StepRoutines(CoroutineCountLimit);
        }
    }
}
