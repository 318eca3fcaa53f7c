using Engine.Rigs;

namespace Client.Cameras.Zones;

/// <summary>Knows the player, for the views of a scene that was made without one.</summary>
public static class StorePlayer
{
    private static readonly PerWorld<List<SceneCameraController>> Waiting = new(static () => []);
    private static readonly PerWorld<GameObject?> Player = new();

    /// <summary>None until the scripts tell.</summary>
    public static GameObject? player { get => Player.Value; set => Player.Value = value; }

    /// <summary>Lets a zone that has nobody to look at see the player, now or as soon as he is known.</summary>
    public static void InsertCinemaBase(SceneCameraController zone)
    {
        Waiting.Value.RemoveAll(known => !known.Exists());
        if (zone.m_cinemaList.Length == 0)
            return;
        Waiting.Value.Add(zone);
        SyncSceneCinema();
    }

    /// <summary>Lets the zones that wait look at the player.</summary>
    public static void SyncSceneCinema()
    {
        if (!player.Exists())
            return;
        foreach (SceneCameraController zone in Waiting.Value)
        {
            if (!zone.Exists() || (zone.m_followObj.Exists() && zone.m_lookatObj.Exists()))
                continue;
            zone.m_followObj = zone.m_lookatObj = player;
            foreach (VirtualCamera view in zone.m_cinemaList)
                view.Follow = view.LookAt = player.Transform;
        }
    }
}
