using Client.Lua;

namespace Client.Drama;

/// <summary>A drama that the scripts put on: they hear of its begin and its end.</summary>
[ForScripts]
public sealed class CGLuaDrama : WDrama
{
    private bool _isAnnounced;

    public override void OnEnable()
    {
        if (_isAnnounced)
            return;
        _isAnnounced = true;
        ScriptFunction.Call("Drama_Init", this, identity);
    }

    /// <remarks>In the last frame of a drama that scripts destroy, nothing is left to play; that is no end to tell of.</remarks>
    public override void OnFrame()
    {
        if (!isFinished && this.Exists() && IsFinish())
            Stop();
    }

    /// <summary>Ends it now. What has begun stays until the scripts release it.</summary>
    public void Stop()
    {
        if (isFinished)
            return;
        isFinished = true;
        _isAnnounced = false;
        ScriptFunction.Call("Drama_Finish", identity, this);
    }
}
