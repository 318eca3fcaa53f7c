namespace Client.Skills.Acts.Events;

/// <summary>A blur or dark edges over the whole picture.</summary>
public sealed class CameraPerformData : SkillPerformEventData
{
    /// <summary>A <see cref="CameraScreenEffect"/>.</summary>
    public int CameraEffect;

    /// <summary>Three for the blur, seven for the edges.</summary>
    public List<float> Params = [2f, 0.01f, 0.14f];
}
