using Client.Skills.Units;

namespace Client.Skills.Acts;

/// <summary>Lets scripts play acts on the model that it stands on.</summary>
[ForScripts]
public sealed class ActPlayer : ScriptComponent
{
    private SkillPreviewActorBuilder? _performer;

    /// <summary>Plays an act in place of the one before.</summary>
    /// <param name="name">That of its file in "SkillConfig", without the extension.</param>
    /// <param name="targets">The models of those whom it hits.</param>
    /// <returns>Seconds that it takes; 0 when there is no such act.</returns>
    public float Play(string name, GameObject[] targets)
    {
        if (SkillActFactory.TryLoadAct(name) is not { } act)
        {
            Log.Warning($"{GameObject.Name} can't play the act \"{name}\"");
            return 0f;
        }
        _performer ??= new(GameObject);
        _performer.InitSkillAct(act, [.. targets.Where(target => target.Exists()).Select(target => new SkillPreviewActorBuilder(target))]);
        return act.Duration;
    }

    /// <summary>Ends the act; what it has changed is as before.</summary>
    public void Stop() => _performer?.GetSkillAct()?.Destroy(); // not only stopped: what it has placed would stay until the next one

    public override void OnFrame() => _performer?.Tick();

    public override void OnDestroy() => Stop(); // the model may show acts of others, too
}
