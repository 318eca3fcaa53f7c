namespace Engine.UI.Events;

/// <summary>Reads the input for the event system on the same object.</summary>
[ForScripts]
public abstract class InputModule : ScriptComponent
{
    /// <summary>Whether this module wants to read the input now; the first one that does is used.</summary>
    public virtual bool ShouldRun => true;

    /// <summary>Runs each frame before the other components' frame calls that follow the event system.</summary>
    public abstract void Process();

    /// <summary>Lets go of everything that is pressed.</summary>
    public virtual void Deactivate() { }

    public abstract bool IsPointerOverUI(int pointerId);
}
