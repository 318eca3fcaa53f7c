namespace Engine.Tweens;

/// <summary>Ready-made tweens of an object, set up in its file; they start with it.</summary>
[ForScripts]
public sealed class TweenAnimation : ScriptComponent
{
    public List<TweenSetting> Settings = [];

    private readonly List<Tween> _tweens = [];

    /// <summary>The tweens in their order, each with the id of its setting.</summary>
    public IReadOnlyList<Tween> Tweens => _tweens;

    public override void OnCreate()
    {
        foreach (TweenSetting setting in Settings)
            _tweens.Add(setting.Start(Transform));
    }

    public override void OnEnable() => _tweens.ForEach(tween => tween.Play());

    public override void OnDisable() => _tweens.ForEach(tween => tween.Pause());
}
