namespace Client.Drama.Sequences;

/// <summary>Says what the sound of a cutscene beside it is, and so which volume it has.</summary>
public sealed class CinemaAudioEx : Component
{
    public bool m_isMusic;
    public bool m_isSound;
}
