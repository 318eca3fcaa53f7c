using Client.Skills.Acts;
using Client.Skills.Units;

namespace Tools.SkillPreview.Units;

/// <summary>A unit that acts by itself: it runs, casts, is hit and carries buffs.</summary>
public class SkillDataComponent : SkillPreviewActorBuilder
{
    /// <summary>The level at which acts show all that they have.</summary>
    public const int FullEffects = 3;

    private readonly SkillUnitStateMachine _states = new();
    private readonly Dictionary<int, SkillBuffData> _buffs = [];
    private readonly SkillMove _mover;

    /// <param name="parent">Moves with the unit, and goes with it.</param>
    public SkillDataComponent(string modelName, Transform parent) : base(modelName)
    {
        ChangeRoot(parent);
        _states.SetGlobalState(new SkillUnitBuffState(this));
        _mover = GetModelObject().AddComponent<SkillMove>();
    }

    /// <summary>False once its scene is gone.</summary>
    public bool Exists => GetModelObject().Exists();

    protected IReadOnlyCollection<SkillBuffData> Buffs => _buffs.Values;

    public override void Tick()
    {
        base.Tick();
        _states.Tick();
    }

    public void ChangeState(SkillUnitStateKind kind) => _states.ChangeState(kind);

    public void PostEvent(SkillUnitEventArgs told) => _states.PostEvent(told);

    /// <summary>What the unit does; it idles before it has a state.</summary>
    public SkillUnitStateKind GetStateKind() => _states.GetCurrent()?.GetKind() ?? SkillUnitStateKind.Idle;

    /// <param name="id">Another number for each buff that the unit has at a time.</param>
    public void ChangeBuff(int id, SkillBuffData buff, bool isRemoved)
    {
        if (isRemoved)
            _buffs.Remove(id);
        else
            _buffs[id] = buff;
        PostEvent(new SkillBuffEvent(buff, isRemoved));
    }

    /// <summary>The acts that show the unit's buffs, each once.</summary>
    public IEnumerable<string> GetBuffEffects() => _buffs.Values.Select(buff => buff.buff_effect).Distinct();

    /// <summary>Runs a step, as far as this frame takes it.</summary>
    public void JoystickMove(Vector3 velocity)
    {
        Face(velocity);
        _mover.PlayJoystickMove(velocity);
    }

    /// <summary>Slides without turning.</summary>
    /// <param name="direction">The way, one metre long.</param>
    /// <param name="distance">Metres.</param>
    /// <param name="time">Milliseconds.</param>
    public void MoveBy(Vector3 direction, float distance, int time) => StartMove(0f, direction * distance, time / 1000f);

    public Transform GetModelTransform() => GetModelObject().Transform;

    /// <summary>Puts an act on the model beside those that play there. None when it has no file, or a damaged one.</summary>
    public SkillActEntity? AddAct(string name)
    {
        if (SkillActFactory.TryLoadAct(name) is not { } act)
            return null;
        SkillActEntity player = GetModelObject().AddComponent<SkillActEntity>();
        player.Init(act, this);
        return player;
    }

    public virtual void PlayRunAnimation() { }

    public virtual void PlayIdleAnimation() { }

    protected override void Rest()
    {
        if (GetStateKind() == SkillUnitStateKind.Move)
            PlayRunAnimation();
        else
            PlayIdleAnimation();
    }

    protected void AddState(SkillUnitState state) => _states.AddState(state);

    protected void SetStartState(SkillUnitStateKind kind) => _states.SetStartState(kind);

    /// <summary>Turns to a direction on the ground, upright.</summary>
    protected void Face(Vector3 direction)
    {
        if (!direction.Flat().IsZero())
            GetModelTransform().Forward = direction.Flat();
    }

    /// <param name="delay">Seconds until it starts.</param>
    /// <param name="displacement">From where the unit stands now.</param>
    /// <param name="duration">Seconds that it takes.</param>
    protected void StartMove(float delay, Vector3 displacement, float duration)
        => GetModelObject().AddComponent<SkillMove>().PlaySkillMove(delay, duration, GetWorldPosition() + displacement);
}
