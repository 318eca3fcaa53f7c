using System.Collections;

namespace Client.UI.Maps;

/// <summary>Shows its object, something that streams along a way between two stages, for a while and tells its map.</summary>
[ForScripts]
public sealed class RouteStreamer : ScriptComponent
{
    /// <summary>Seconds until <see cref="finish_callback"/>.</summary>
    public float player_time;

    /// <summary>Seconds from there until <see cref="finish_replay"/>, with which the object hides.</summary>
    public float close_time;

    /// <summary>0: the map is told.</summary>
    public int Cur_State;

    [NotForScripts]
    public Action? finish_callback;

    [NotForScripts]
    public Action? finish_replay;

    private Routine? _route;

    /// <summary>Starts from the beginning, also while it is playing.</summary>
    public void Play()
    {
        GameObject.SetActive(true);
        StopRoutine(_route);
        _route = StartRoutine(PlayRoute());
    }

    public void Stop()
    {
        StopRoutine(_route);
        _route = null;
        GameObject.SetActive(false);
    }

    private IEnumerator PlayRoute()
    {
        yield return Wait.Seconds(player_time);
        Tell(finish_callback);
        yield return Wait.Seconds(close_time);
        Tell(finish_replay);
        yield return null;
        Stop();
    }

    private void Tell(Action? owner)
    {
        if (Cur_State == 0)
            owner?.Invoke();
    }
}
