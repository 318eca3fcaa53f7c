namespace Client.Skills.Reactions;

/// <summary>The knock-ups of all actors, at most one each. Actors may have the same name.</summary>
public sealed class KnockUpMotionTable : WorldSystem<KnockUpMotionTable>
{
    private readonly List<(string Name, KnockUpMotion Motion)> _motions = [];

    /// <summary>Starts a motion, or starts the one of that name and object again with the new one's values.</summary>
    public void AddOrUpdate(string name, KnockUpMotion motion)
    {
        KnockUpMotion? running = _motions.Find(known => known.Name == name && known.Motion.Target == motion.Target).Motion;
        if (running is null)
        {
            _motions.Add((name, motion));
            return;
        }
        Log.Info($"111  +++++++++    更新数据{motion.GetMode()}");
        running.Restart(motion.GetHeight(), motion.GetTopHeight(), motion.GetDuration(), motion.GetMode());
    }

    /// <inheritdoc cref="KnockUpMotion.Show"/>
    public void Show(float share)
    {
        foreach ((_, KnockUpMotion motion) in _motions)
            motion.Show(share);
    }

    /// <summary>Takes a fixed step.</summary>
    public void Tick(float seconds)
    {
        foreach ((_, KnockUpMotion motion) in _motions)
            motion.Tick(seconds);
        _motions.RemoveAll(static known => known.Motion.Target is null);
    }
}
