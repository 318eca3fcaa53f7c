using Client.Lua;
using Engine.UI.Events;

namespace Client.UI.Events;

/// <summary>Does something when a drag of its object ends.</summary>
[ForScripts]
public sealed class CustomDragEventHandler : ScriptComponent, IEndDrag
{
    public Action? m_onEndDrag;

    private LuaFunctionRef? _function;

    public void OnEndDrag(PointerEventData? data) => m_onEndDrag?.Invoke();

    /// <summary>Calls a script function from now on, in place of what was done before.</summary>
    [NotForScripts]
    public void CallAtEnd(LuaFunctionRef? function)
    {
        this.Hold(ref _function, function);
        m_onEndDrag = () => _function?.Call();
    }
}
