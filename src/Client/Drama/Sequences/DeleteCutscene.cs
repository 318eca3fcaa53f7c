/*
 * Counts frame time down from the cutscene's duration, or from 13.3 seconds without a cutscene,
 * whether or not it is playing.
 */
using Engine.Sequences;

namespace Client.Drama.Sequences;

/// <summary>Destroys an object when a cutscene has had its time.</summary>
public sealed class DeleteCutscene : ScriptComponent
{
    private const float UsualDuration = 13.3f; // seconds

    public Cutscene? m_cutScene;
    public GameObject? m_obj;

    private float _remaining;

    public override void OnStart() => _remaining = m_cutScene.IfExists()?.Duration ?? UsualDuration;

    public override void OnFrame()
    {
        _remaining -= Clock.FrameTime;
        if (_remaining > 0f)
            return;
        // Ends the countdown, so the object is destroyed only once.
        Enabled = false;
        m_obj.IfExists()?.Destroy();
    }
}
