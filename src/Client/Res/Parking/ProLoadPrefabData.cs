namespace Client.Res.Parking;

/// <summary>A scene object that a skill's performance loads beforehand.</summary>
public sealed class ProLoadPrefabData
{
    public string ResName = "";
}
