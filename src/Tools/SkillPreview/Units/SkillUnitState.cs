using Client.Skills.Acts;

namespace Tools.SkillPreview.Units;

/// <summary>One of the things that a unit can be busy with.</summary>
public abstract class SkillUnitState(SkillUnitStateKind kind, SkillDataComponent owner)
{
    protected SkillDataComponent Owner { get; } = owner;

    public virtual void Enter() { }

    public virtual void Exit() { }

    /// <summary>Runs each frame while it is the unit's current state.</summary>
    public virtual void Tick() { }

    public abstract void OnEvent(SkillUnitEventArgs told);

    public SkillUnitStateKind GetKind() => kind;

    /// <summary>None for an empty name, a missing file or a damaged one, which is logged.</summary>
    protected static SkillActionJson? LoadAct(string name) => SkillActFactory.TryLoadAct(name);

    /// <summary>Leaves the event to the state that answers to it.</summary>
    protected void PassOn(SkillUnitEventArgs told)
    {
        Owner.ChangeState((SkillUnitStateKind)told.Kind);
        Owner.PostEvent(told);
    }
}
