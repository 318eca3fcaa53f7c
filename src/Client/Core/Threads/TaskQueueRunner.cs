using System.Collections;

namespace Client.Core.Threads;

/// <summary>Serves a <see cref="TaskQueue"/> once a frame, from the frame after its first on.</summary>
public sealed class TaskQueueRunner : ScriptComponent
{
    public float ActionTimeLimit { get => Queue.GetActionTimeLimit(); set => Queue.SetActionTimeLimit(value); }

    public int ActionCountLimit { get => Queue.GetActionCountLimit(); set => Queue.SetActionCountLimit(value); }

    /// <summary>The most routines a frame advances; 0: all.</summary>
    public int CoroutineCountLimit { get; set; }

    internal TaskQueue Queue { get; set; } = new(null);

    public override void OnStart() => StartRoutine(Serve());

    private IEnumerator Serve()
    {
        while (true)
        {
            yield return null;
            Queue.StepActions();
            Queue.StepRoutines(CoroutineCountLimit);
        }
    }
}
