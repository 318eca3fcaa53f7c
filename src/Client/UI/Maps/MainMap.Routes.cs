using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.UI.Maps;

/// <summary>The ways between the stages. Each has a number, and two of everything that shows it.</summary>
public sealed partial class MainMap
{
    /// <summary>What streams along the ways that are open, one way after the other. The first ones tell when it is over.</summary>
    public RouteStreamer?[] m_streamer_one = [], m_streamer_two = [];

    public Material? open_map_material, not_open_map_material;

    public Renderer?[] map_route_one = [], map_route_two = [];

    private int _nextRoute = 1; // whose streamers play next

    /// <summary>The way to the stage that the player has reached; it and all before it are open.</summary>
    public int p_cur_stage_index { get; set; }

    /// <summary>Shows which ways are open.</summary>
    public void InitRoute()
    {
        for (int i = 0; i < Math.Max(map_route_one.Length, map_route_two.Length); i++)
            ShowRoute(i, i <= p_cur_stage_index ? open_map_material : not_open_map_material, activates: true);
    }

    /// <summary>Shows the way to the current stage as open.</summary>
    public void InitCurRoute() => ShowRoute(p_cur_stage_index, open_map_material, activates: false);

    /// <summary>Lets the first way play next. What plays now ends: it would call further ways beside the new round.</summary>
    public void InitStreamer()
    {
        StopStreamer();
        _nextRoute = 0;
    }

    /// <summary>Plays the next way, if it is open.</summary>
    public void PlayStreamer()
    {
        if (p_cur_stage_index < 0)
            return;
        if (_nextRoute > p_cur_stage_index)
        {
            _nextRoute = int.MaxValue; // a way that opens only now waits for the next round
            return;
        }
        int route = _nextRoute++; // first: a streamer without any time would come back at once
        foreach (RouteStreamer streamer in On(route, m_streamer_one, m_streamer_two))
            streamer.Play();
    }

    /// <summary>Begins with the first way again once all have played.</summary>
    public void ReplayStreamer()
    {
        if (p_cur_stage_index < 0 || _nextRoute - 1 <= p_cur_stage_index)
            return;
        _nextRoute = 0;
        PlayStreamer();
    }

    public void StopStreamer()
    {
        foreach (RouteStreamer? streamer in m_streamer_one.Concat(m_streamer_two))
            streamer.IfExists()?.Stop();
    }

    private void ConnectStreamers()
    {
        foreach (RouteStreamer? streamer in m_streamer_one)
        {
            if (streamer.Exists())
                (streamer.finish_callback, streamer.finish_replay) = (PlayStreamer, ReplayStreamer);
        }
    }

    private void ShowRoute(int route, Material? material, bool activates)
    {
        foreach (Renderer renderer in On(route, map_route_one, map_route_two))
        {
            if (activates)
                renderer.GameObject.SetActive(true);
            renderer.SharedMaterial = material;
        }
    }

    /// <summary>What shows a way, as far as it is there.</summary>
    private static IEnumerable<T> On<T>(int route, T?[] one, T?[] two) where T : EngineObject
        => new[] { one.ElementAtOrDefault(route).IfExists(), two.ElementAtOrDefault(route).IfExists() }.OfType<T>();
}
