namespace Engine.Scene;

/// <summary>A component with a switch of its own.</summary>
public abstract class Behaviour : Component
{
    private bool _enabled = true;

    [Saved]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            Refresh();
        }
    }

    internal sealed override bool IsSwitchedOn => _enabled;
}
