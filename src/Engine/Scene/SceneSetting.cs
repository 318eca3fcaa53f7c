namespace Engine.Scene;

/// <summary>A setting that belongs to the running scene: a change of scene and the end of the world set it back.</summary>
/// <remarks>What the player has chosen, such as the quality, is none.</remarks>
internal sealed class SceneSetting<T> : SceneSetting
{
    private readonly T _initial;

    public SceneSetting(T initial) => Value = _initial = initial;

    public T Value { get; set; }

    private protected override void Reset() => Value = _initial;
}

internal abstract class SceneSetting
{
    private static readonly List<SceneSetting> All = [];

    protected SceneSetting() => All.Add(this);

    public static void ResetAll() => All.ForEach(static setting => setting.Reset());

    private protected abstract void Reset();
}
