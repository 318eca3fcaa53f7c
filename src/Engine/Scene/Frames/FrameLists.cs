namespace Engine.Scene.Frames;

/// <summary>Who is called in which phase of the frame.</summary>
internal sealed class FrameLists
{
    private readonly List<ScriptComponent> _pendingStarts = [];
    private readonly SortedList<int, FrameList> _lateByOrder = [];

    public FrameList Frame { get; } = new(FramePhases.Frame);

    public FrameList FixedStep { get; } = new(FramePhases.FixedStep);

    public FrameList Gui { get; } = new(FramePhases.Gui);

    public FrameList Gizmos { get; } = new(FramePhases.Gizmos);

    public void Join(ScriptComponent component, bool isStarted)
    {
        ComponentClass type = ComponentClass.Of(component.GetType());
        component.GameObject.RenderCalls |= type.RenderCalls;
        if (!isStarted)
        {
            _pendingStarts.Add(component);
            return;
        }
        if ((type.Phases & FramePhases.Frame) != 0)
            Frame.Add(component);
        if ((type.Phases & FramePhases.LateFrame) != 0)
            LateList(type.LateOrder).Add(component);
        if ((type.Phases & FramePhases.FixedStep) != 0)
            FixedStep.Add(component);
        if ((type.Phases & FramePhases.Gui) != 0)
            Gui.Add(component);
        if ((type.Phases & FramePhases.Gizmos) != 0)
            Gizmos.Add(component);
    }

    /// <summary>Starts all that wait, including those that join while others start.</summary>
    public void RunPendingStarts()
    {
        for (int i = 0; i < _pendingStarts.Count; i++)
            _pendingStarts[i].StartOnce();
        _pendingStarts.Clear();
    }

    public void RunLate()
    {
        for (int i = 0; i < _lateByOrder.Count; i++)
            _lateByOrder.GetValueAtIndex(i).Run();
    }

    private FrameList LateList(int order)
    {
        if (!_lateByOrder.TryGetValue(order, out FrameList? list))
            _lateByOrder.Add(order, list = new(FramePhases.LateFrame));
        return list;
    }
}
