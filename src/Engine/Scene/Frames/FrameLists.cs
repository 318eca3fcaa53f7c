/*
 * Sorts components into lists by the callbacks that their class overrides, and runs those lists
 * phase by phase. Joining with isStarted false only queues a component for its start; joining with
 * true puts it into the lists. Late calls go to one list for each late order instead of the
 * phase's common list.
 */
using Engine.Rendering;

namespace Engine.Scene.Frames;

/// <summary>Who is called in which phase of the frame.</summary>
internal sealed class FrameLists
{
    public static readonly FramePhases[] Phases = Enum.GetValues<FramePhases>()[1..]; // without None

    private readonly List<ScriptComponent> _pendingStarts = [];
    private readonly FrameList[] _lists = Array.ConvertAll(Phases, phase => new FrameList(phase));
    private readonly SortedList<int, FrameList> _lateByOrder = [];

    public void Join(ScriptComponent component, bool isStarted)
    {
        ComponentClass type = ComponentClass.Of(component.GetType());
        component.GameObject.RenderCalls |= type.RenderCalls;
        if (!isStarted)
        {
            _pendingStarts.Add(component);
            return;
        }
        if ((type.Phases & FramePhases.Gui) != 0)
            World.Current.System<RenderSystem>(); // which runs that phase, also where there is no camera
        foreach (FramePhases phase in Phases)
        {
            if ((type.Phases & phase) != 0)
                (phase == FramePhases.LateFrame ? LateList(type.LateOrder) : ListOf(phase)).Add(component);
        }
    }

    /// <summary>Starts all that wait, including those that join while others start.</summary>
    public void RunPendingStarts()
    {
        // Goes by index because a start may add to this list, which would make a foreach throw.
        for (int i = 0; i < _pendingStarts.Count; i++)
            _pendingStarts[i].StartOnce();
        _pendingStarts.Clear();
    }

    public void Run(FramePhases phase) => ListOf(phase).Run();

    public void RunLate()
    {
        for (int i = 0; i < _lateByOrder.Count; i++)
            _lateByOrder.GetValueAtIndex(i).Run();
    }

    /// <summary>
    /// Each phase is a single bit, so its logarithm is its place in Phases: FixedStep is 4, which
    /// gives index 2.
    /// </summary>
    private FrameList ListOf(FramePhases phase) => _lists[BitOperations.Log2((uint)phase)];

    private FrameList LateList(int order)
    {
        // Lists are made on demand, and the sorted keys let RunLate go from the lowest order up.
        if (!_lateByOrder.TryGetValue(order, out FrameList? list))
            _lateByOrder.Add(order, list = new(FramePhases.LateFrame));
        return list;
    }
}
