using Engine.Scene.Saving;

namespace Engine.Scene;

/// <summary>A component with a switch of its own.</summary>
[ForScripts]
public abstract class Behaviour : Component
{
    private bool _enabled = true;

    [Saved]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (!Fields.Change(ref _enabled, value))
                return;
            if (IsCreated) // else its object will come to it; others may still want to set something first
                Refresh();
        }
    }

    internal sealed override bool IsSwitchedOn => _enabled;
}
