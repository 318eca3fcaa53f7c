using Engine.Rigs;

namespace Client.Cameras.Zones;

/// <summary>Knows the player, for the views of a scene that was made without one.</summary>
public sealed class StorePlayer : WorldSystem
{
    private readonly List<SceneCameraController> _waiting = [];
    private GameObject? _player;

    /// <summary>None until the scripts tell.</summary>
    public static GameObject? player { get => Running._player; set => Running._player = value; }

    private static StorePlayer Running => World.Current.System<StorePlayer>();

    /// <summary>Lets a zone that has nobody to look at see the player, now or as soon as he is known.</summary>
    public static void InsertCinemaBase(SceneCameraController zone)
    {
        Running._waiting.RemoveAll(known => !known.Exists());
        if (zone.m_cinemaList.Length == 0)
            return;
        Running._waiting.Add(zone);
        SyncSceneCinema();
    }

    /// <summary>Lets the zones that wait look at the player.</summary>
    public static void SyncSceneCinema()
    {
        if (!player.Exists())
            return;
        foreach (SceneCameraController zone in Running._waiting)
        {
            if (!zone.Exists() || (zone.m_followObj.Exists() && zone.m_lookatObj.Exists()))
                continue;
            zone.m_followObj = zone.m_lookatObj = player;
            foreach (VirtualCamera view in zone.m_cinemaList)
                view.Follow = view.LookAt = player.Transform;
        }
    }
}
