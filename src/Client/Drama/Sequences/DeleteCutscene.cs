using Engine.Sequences;

namespace Client.Drama.Sequences;

/// <summary>Destroys an object when a cutscene has had its time.</summary>
public sealed class DeleteCutscene : ScriptComponent
{
    private const float UsualDuration = 13.3f; // seconds

    public Cutscene? m_cutScene;
    public GameObject? m_obj;

    private float _remaining;
    private bool _isRunning;

    public override void OnStart() => (_remaining, _isRunning) = (m_cutScene.Exists() ? m_cutScene.Duration : UsualDuration, true);

    public override void OnFrame()
    {
        if (!_isRunning)
            return;
        _remaining -= Clock.FrameTime;
        if (_remaining > 0f)
            return;
        _isRunning = false;
        m_obj.IfExists()?.Destroy();
    }
}
