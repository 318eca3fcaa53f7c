using Client.Core;
using Client.Skills;

namespace Client.App;

/// <summary>Owns the server clock and the main camera, and opens the resource packages.</summary>
public sealed class GameCore
{
    private static GameCore? _instance;

    private GameCore() { }

    /// <summary>Made at its first use, which may be a fixed step before the start-up has finished.</summary>
    public static GameCore Instance => _instance ??= new();

    public TimeUtil timeUtil { get; } = new();

    public KnockUpMotionTable knockUpTable { get; } = KnockUpMotionTable.Instance;

    public IntervalTimer intervalTimer { get; } = new(period: 2f);

    public bool Tick(float seconds) => timeUtil.Tick(seconds);

    public void FixedTick(float seconds) => knockUpTable.Tick(seconds);
}
