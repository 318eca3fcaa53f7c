using Engine;

namespace Client.Skills;

/// <summary>The running knock-ups by name, at most one each.</summary>
public sealed class KnockUpMotionTable
{
    private readonly Dictionary<string, KnockUpMotion> _motions = [];

    private KnockUpMotionTable() { }

    public static KnockUpMotionTable Instance { get; } = new();

    /// <summary>Starts a motion, or starts the one of that name again with the new one's values.</summary>
    public void AddOrUpdate(string name, KnockUpMotion motion)
    {
        if (_motions.TryAdd(name, motion))
            return;
        Log.Info($"111  +++++++++    更新数据{motion.GetMode()}");
        _motions[name].Restart(motion.GetHeight(), motion.GetTopHeight(), motion.GetDuration(), motion.GetMode());
    }

    public void Tick(float seconds)
    {
        foreach (KnockUpMotion motion in _motions.Values)
            motion.Tick(seconds);
    }
}
