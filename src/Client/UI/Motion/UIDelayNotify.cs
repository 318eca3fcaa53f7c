using Engine.UI.Events;

namespace Client.UI.Motion;

/// <summary>Passes a request on some frames later.</summary>
public sealed class UIDelayNotify : ScriptComponent
{
    public int waitFrames;
    public UIEvent onFinished = new();

    private int _pending, _waited;

    /// <summary>Asks once more; requests wait for each other.</summary>
    public void BeginInvoke() => _pending++;

    public override void OnLateFrame()
    {
        if (_pending == 0 || _waited++ < waitFrames)
            return;
        _waited = 0;
        _pending--;
        onFinished.Invoke();
    }
}
