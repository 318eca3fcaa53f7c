namespace Client.Res.Parking;

/// <summary>A sound that a skill's performance loads beforehand.</summary>
public sealed class ProLoadAudioData
{
    public string ResName = "";
}
