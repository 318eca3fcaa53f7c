using Engine.Scene.Saving;

namespace Engine.Scene;

/// <summary>A component with a switch of its own.</summary>
[ForScripts]
public abstract class Behaviour : Component
{
    [Saved]
    public bool Enabled
    {
        get;
        set
        {
            if (!Fields.Change(ref field, value))
                return;
            if (IsCreated) // else its object will come to it; others may still want to set something first
                Refresh();
        }
    } = true;

    internal sealed override bool IsSwitchedOn => Enabled;
}
