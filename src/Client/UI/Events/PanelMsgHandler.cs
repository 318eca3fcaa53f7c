using Client.Lua;

namespace Client.UI.Events;

/// <summary>Lets the script of a panel hear what happens to the panel's controls.</summary>
/// <remarks>
/// The script gives a table of functions that are named after the events, and a table that each of them gets first. The
/// function <c>onClickObj</c> gets the control, <c>onClick</c> its name; they are looked up when a click happens.
/// <para>A new event needs one call of <see cref="Send"/>, in the listener that the controls get.</para>
/// </remarks>
public abstract class PanelMsgHandler : ScriptComponent
{
    /// <summary>The name with which a function asks for the control itself, by event.</summary>
    private static readonly Dictionary<string, string> ObjectForms = [];

    protected ScriptTable Scripts { get; } = new();

    /// <summary>Names the table of functions and the table that they get.</summary>
    [NotForScripts]
    public virtual void setMsgTable(LuaReference functions, LuaReference self) => Scripts.Set(functions, self);

    /// <summary>Listens to all controls under an object that are there now. Those of another panel move to this one.</summary>
    [NotForScripts]
    public abstract void Touch(GameObject root);

    /// <summary>Tells the script of an event of a control, if it has a function for that.</summary>
    internal virtual void Send(GameObject control, string eventName, params ReadOnlySpan<ScriptValue> values)
    {
        if (!ObjectForms.TryGetValue(eventName, out string? objectForm))
            ObjectForms.Add(eventName, objectForm = eventName + "Obj");
        if (!Scripts.TryCall(objectForm, [control], values))
            SendName(control, eventName, values);
    }

    /// <summary>As <see cref="Send"/>, for events whose functions always get the control's name.</summary>
    protected void SendName(GameObject control, string eventName, params ReadOnlySpan<ScriptValue> values)
        => Scripts.TryCall(eventName, [control.Name], values);

    /// <remarks>Not left to the destroy callback, which objects that never were active don't get.</remarks>
    protected override void ReleaseResources()
    {
        Scripts.Release();
        base.ReleaseResources();
    }
}
