using Engine;

namespace Client.Skills.Reactions;

/// <summary>The knock-ups of all actors by their names, at most one each.</summary>
public sealed class KnockUpMotionTable
{
    private readonly Dictionary<string, KnockUpMotion> _motions = [];

    private KnockUpMotionTable() { }

    public static KnockUpMotionTable Instance { get; } = new();

    /// <summary>Starts a motion, or starts the one of that name again with the new one's values.</summary>
    public void AddOrUpdate(string name, KnockUpMotion motion)
    {
        if (_motions.TryGetValue(name, out KnockUpMotion? running) && running.Target == motion.Target)
        {
            Log.Info($"111  +++++++++    更新数据{motion.GetMode()}");
            running.Restart(motion.GetHeight(), motion.GetTopHeight(), motion.GetDuration(), motion.GetMode());
            return;
        }
        running?.Stop();
        _motions[name] = motion;
    }

    public void Tick(float seconds)
    {
        foreach ((string name, KnockUpMotion motion) in _motions)
        {
            motion.Tick(seconds);
            if (motion.Target is null)
                _motions.Remove(name);
        }
    }
}
