namespace Client.Actors.Motors;

/// <summary>Slides its object some way forwards or backwards.</summary>
[ForScripts]
public sealed class PlayerMove : ScriptComponent
{
    public bool m_isForward;

    /// <summary>When the slide begins, in game time; 0: never.</summary>
    public float m_startTime;

    /// <summary>In units a second.</summary>
    public float m_speed;

    /// <summary>When it ends, in game time.</summary>
    public float m_endTime;

    /// <param name="distance">The length of the whole way.</param>
    /// <param name="time">Seconds that it takes; without any the object stays.</param>
    /// <param name="delay">Seconds before.</param>
    /// <param name="forward">Backwards otherwise.</param>
    public void Play(float distance, float time, float delay, bool forward)
    {
        if (!(time > 0f))
            return;
        m_isForward = forward;
        m_startTime = Clock.Time + delay;
        m_speed = distance / time;
        m_endTime = m_startTime + time;
    }

    public override void OnFrame()
    {
        if (m_startTime <= 0f || Clock.Time < m_startTime)
            return;
        if (m_endTime > Clock.Time)
            Transform.Position += Transform.Forward * (m_speed * Clock.FrameTime * (m_isForward ? 1f : -1f));
        else
            m_startTime = m_endTime = 0f;
    }
}
