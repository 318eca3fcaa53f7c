using Client.Timers;

namespace Client.Actors;

/// <summary>Makes a scene object an actor of the game: scripts put one on every player, monster and bystander.</summary>
public sealed class VXObjectComponent : ScriptComponent
{
    private TimerService? _timers;

    /// <inheritdoc cref="TimerService.AddTimer"/>
    public int AddTimer(float interval, bool once, int callbackRef, int argRef, TimerKind kind, float speed)
    {
        if (_timers is null)
            TimerService.RegisterOwner(_timers = new(), GameObject);
        return _timers.AddTimer(interval, once, callbackRef, argRef, kind, speed);
    }

    public void RemoveTimer(int id) => _timers?.RemoveTimer(id);

    public void ResetTimer(int id) => _timers?.ResetTimer(id);

    public void SetTimerSpeed(int id, float speed) => _timers?.SetTimerSpeed(id, speed);

    public override void OnFrame() => _timers?.Tick();

    public override void OnDestroy()
    {
        if (_timers is null)
            return;
        _timers.Clear();
        TimerService.UnregisterOwner(_timers);
    }
}
