namespace Tools.SkillPreview.Units;

/// <summary>Knows what a unit does, and tells it what happens.</summary>
public sealed class SkillUnitStateMachine
{
    private readonly Dictionary<SkillUnitStateKind, SkillUnitState> _states = [];
    private SkillUnitState? _current, _global;

    /// <summary>Takes the place of an earlier state of that kind.</summary>
    public void AddState(SkillUnitState state) => _states[state.GetKind()] = state;

    /// <summary>Makes a state the current one without entering it. An unknown one changes nothing.</summary>
    public void SetStartState(SkillUnitStateKind kind) => _current = _states.GetValueOrDefault(kind, _current!);

    /// <summary>The state that hears every event after the current one.</summary>
    public void SetGlobalState(SkillUnitState state) => _global = state;

    /// <summary>Nothing happens when the state is the current one already, or unknown.</summary>
    public void ChangeState(SkillUnitStateKind kind)
    {
        if (_current?.GetKind() == kind || !_states.TryGetValue(kind, out SkillUnitState? next))
            return;
        _current?.Exit();
        _current = next;
        next.Enter();
    }

    public void Tick() => _current?.Tick();

    /// <remarks>A state that passes an event on to another lets the global one hear it twice.</remarks>
    public void PostEvent(SkillUnitEventArgs told)
    {
        _current?.OnEvent(told);
        _global?.OnEvent(told);
    }

    /// <summary>None before there is a start state.</summary>
    public SkillUnitState? GetCurrent() => _current;
}
