using Engine.Rendering;

namespace Engine.Scene.Frames;

/// <summary>The components that take part in one phase, in the order in which they joined.</summary>
/// <remarks>Leaving costs nothing: each pass drops those that no longer run and closes the gaps as it goes.</remarks>
internal sealed class FrameList(FramePhases phase)
{
    /// <summary>The callback that bears the name of the phase.</summary>
    private readonly Action<ScriptComponent> _call = phase == FramePhases.DrawGizmos ? Gizmos.DrawFor
        : typeof(ScriptComponent).GetMethod("On" + phase)?.CreateDelegate<Action<ScriptComponent>>()
            ?? throw new MissingMethodException(nameof(ScriptComponent), $"On{phase}");

    private ScriptComponent[] _members = new ScriptComponent[64];
    private int _count;

    public void Add(ScriptComponent component)
    {
        if ((component.ListedIn & phase) != 0)
            return;
        component.ListedIn |= phase;
        if (_count == _members.Length)
            Array.Resize(ref _members, _count * 2);
        _members[_count++] = component;
    }

    /// <summary>Calls every member once; those that join meanwhile wait for the next pass.</summary>
    public void Run()
    {
        int end = _count, kept = 0;
        for (int i = 0; i < end; i++)
        {
            ScriptComponent component = _members[i];
            if (!component.IsActiveAndEnabled)
            {
                component.ListedIn &= ~phase;
                continue;
            }
            _members[kept++] = component;
            try // a guard's call would cost more than most of these
            {
                _call(component);
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
        }
        if (kept == end)
            return;
        Array.Copy(_members, end, _members, kept, _count - end);
        int count = kept + _count - end;
        Array.Clear(_members, count, _count - count);
        _count = count;
    }
}
