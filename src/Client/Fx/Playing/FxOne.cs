using Client.Lua;
using Client.Sdk;
using Engine.Animation;
using Engine.Particles;

namespace Client.Fx.Playing;

/// <summary>One effect of <see cref="FxCacheMan"/>: whoever asked for it places it and plays it.</summary>
/// <remarks>When it has ended it belongs to the pool again, and its old owner's calls do nothing.</remarks>
[ForScripts]
public sealed class FxOne : ScriptComponent
{
    private readonly Action _end;
    private readonly List<ParticleSystem> _particles = [];
    private readonly List<int> _fullCounts = []; // how many particles each of them may have, while it has fewer
    private readonly List<ClipPlayer> _clipPlayers = [];
    private readonly List<Animator> _animators = [];
    private FxCache? _cache;
    private LuaFunctionRef? _ended;
    private bool _isPlaying, _isForced;
    private float _startTime, _speed = 1f;
    private int _effectLevel = FxLOD.FullLevel;
    private (int Row, int Column)? _budgetCell;

    public FxOne() => _end = Stop;

    /// <summary>Whether the effect stays with its owner when it stops, who then plays it again or gives it back.</summary>
    public bool Stable { get; set; }

    /// <summary>For the scripts' own use, until the effect stops.</summary>
    public int id { get; set; }

    /// <summary>The path of its template.</summary>
    internal string mName { get; private set; } = "";

    /// <summary>The smaller, the more important.</summary>
    internal int priority { get; set; } = FxCacheMan.UsualPriority;

    /// <summary>Seconds that it plays; below 0: until it is stopped.</summary>
    internal float mDuration { get; private set; } = -1f;

    /// <summary>Its copy of the template while it plays.</summary>
    internal GameObject? mFx { get; set; }

    /// <summary>The layer to which the copy belongs.</summary>
    internal int mOldLayer { get; set; }

    /// <summary>Whether somebody has asked for it and it hasn't ended.</summary>
    internal bool IsHeld => _cache is not null;

    private bool HasOwnSpeed => MathF.Abs(_speed - 1f) > 0.001f;

    /// <param name="duration">Seconds; below 0 as long as the template says, or until the effect is stopped.</param>
    public void Play(float duration) => Play2(duration, force: false);

    /// <param name="duration">Seconds; below 0 as long as the template says, or until the effect is stopped.</param>
    /// <param name="force">Whether it counts in the budget of detail also when that is full.</param>
    public void Play2(float duration, bool force)
    {
        if (_isPlaying && Stable)
            Stop();
        if (_isPlaying || !IsHeld) // a script that heard of the end may have played it or given it back
            return;
        _isPlaying = true;
        _isForced = force;
        _startTime = Clock.Time;
        mDuration = -1f;
        if (duration >= 0f)
            EndAfter(duration);
        if (!_cache.Exists())
            FxCacheMan.Instance.Reload(this);
        PlayDo();
    }

    /// <summary>Ends the effect. Unless it is stable, it goes back to the pool, and its owner is done with it.</summary>
    public void Stop()
    {
        bool wasHeld = IsHeld;
        CancelCall(_end);
        if (HasOwnSpeed)
            SetSpeed(1f);
        RestoreParticles();
        _particles.Clear();
        _clipPlayers.Clear();
        _animators.Clear();
        _isPlaying = false;
        EnableLod(false);
        GameObject.SetActive(false);
        id = 0;
        _cache?.DetachInstance(this);
        if (!Stable)
            LeaveCache()?.OnFxEnd(this, destroyed: false);
        this.CallHeldOnce(ref _ended);
        if (wasHeld && !IsHeld && this.Exists()) // the script that heard of the end may have asked for it again
            GameObject.Strip(this);
    }

    public bool IsPlaying() => _isPlaying;

    public void SetSpeed(float speed)
    {
        _speed = speed;
        ApplySpeed();
    }

    /// <summary>Chooses how much of the effect shows, from 1 for little to 3 for everything; 0 leaves it as its template is.</summary>
    public void SetEffectLevel(int level) => _effectLevel = level < 0 ? 1 : Math.Min(level, FxLOD.FullLevel);

    /// <summary>Sets the function that hears once when the effect has stopped.</summary>
    public void SetEndLuaCallback(LuaFunctionRef? callback)
    {
        if (IsHeld)
            this.Hold(ref _ended, callback);
        else
            callback?.Release();
    }

    /// <summary>Lets the effect end some seconds after its start; 0 or less: when it is stopped.</summary>
    public void ChangeLifeTime(float seconds)
    {
        if (!_isPlaying)
            return;
        CancelCall(_end);
        if (seconds > 0f)
            CallLater(_end, seconds - (Clock.Time - _startTime));
    }

    public override void OnDestroy()
    {
        CountOff();
        LeaveCache()?.OnFxEnd(this, destroyed: true);
    }

    internal float GetStartTime() => _startTime;

    /// <summary>Begins a new life as an effect of a kind.</summary>
    internal void BecomeOf(FxCache cache) => (_cache, mName) = (cache, cache.m_name);

    /// <summary>Forgets what the last owner has set and hung on the object, such as whom to follow, or a lamp.</summary>
    internal void Renew()
    {
        GameObject.Strip(this);
        Stable = false;
        id = 0;
        _effectLevel = FxLOD.FullLevel;
        _speed = 1f;
        this.Hold(ref _ended, null);
    }

    /// <summary>Sets how long it plays, unless its end is settled.</summary>
    internal void EndAfter(float seconds)
    {
        mDuration = seconds;
        if (!IsCallPending(_end))
            CallLater(_end, seconds);
    }

    /// <summary>Shows it, if its template is there.</summary>
    internal void PlayDo()
    {
        if (_cache?.AttachInstance(this) != true)
        {
            CancelCall(_end);
            CallLater(_end, 0f); // not now: the owner may want to hear of the end and hasn't said so yet
        }
        GameObject.SetActive(true);
        if (!mFx.Exists())
            return;
        EnableLod(true);
        mFx.GetComponentsInChildren(_particles, includeInactive: true);
        mFx.GetComponentsInChildren(_clipPlayers, includeInactive: true);
        mFx.GetComponentsInChildren(_animators, includeInactive: true);
        ReduceParticles();
        if (HasOwnSpeed)
            ApplySpeed();
    }

    /// <summary>Belongs to nothing from now on.</summary>
    private FxCache? LeaveCache()
    {
        FxCache? cache = _cache;
        _cache = null;
        return cache;
    }

    private void EnableLod(bool enable)
    {
        if (!enable)
            CountOff();
        if (!mFx.Exists())
            return;
        SetActiveBelow(mFx.Transform, enable);
        if (mFx.GetComponent<FxLOD>() is not { } detail)
            return;
        if (enable && detail.costLevel is >= FxCostLevel.Low and <= FxCostLevel.High)
            CountIn((int)detail.costLevel - 1);
        detail.TurnEnable(enable, _effectLevel);
    }

    private void CountIn(int column)
    {
        int row = FxCacheMan.LodIndex;
        if (row < 0)
            return;
        int count = FxCacheMan.GetCurLodCostLevelCount(row, column);
        if (!_isForced && count >= FxCacheMan.GetMaxLodCostLevelCount(row, column))
            return;
        FxCacheMan.SetCurLodCostLevelCount(row, column, count + 1);
        _budgetCell = (row, column);
    }

    private void CountOff()
    {
        if (_budgetCell is var (row, column))
            FxCacheMan.SetCurLodCostLevelCount(row, column, FxCacheMan.GetCurLodCostLevelCount(row, column) - 1);
        _budgetCell = null;
    }

    private void ApplySpeed()
    {
        foreach (ParticleSystem system in _particles)
            system.SimulationSpeed = _speed;
        foreach (ClipPlayer player in _clipPlayers)
        {
            if (player.Clip.Exists() && player.GetState(player.Clip.Name) is { } state)
                state.Speed = _speed;
        }
        foreach (Animator animator in _animators)
            animator.Speed = _speed;
    }

    /// <summary>Lets weak devices show fewer particles.</summary>
    private void ReduceParticles()
    {
        if (Performance.FXRank >= 1f)
            return;
        foreach (ParticleSystem system in _particles)
        {
            _fullCounts.Add(system.MaxParticles);
            system.MaxParticles = Math.Max(1, (int)(Performance.FXRank * system.MaxParticles));
        }
    }

    /// <remarks>The next effect with this copy would have fewer and fewer otherwise.</remarks>
    private void RestoreParticles()
    {
        for (int i = 0; i < _fullCounts.Count; i++)
            _particles[i].MaxParticles = _fullCounts[i];
        _fullCounts.Clear();
    }

    private static void SetActiveBelow(Transform parent, bool active)
    {
        for (int i = 0; i < parent.ChildCount; i++) // what wakes up may change the list
        {
            Transform child = parent.GetChild(i);
            child.GameObject.SetActive(active);
            SetActiveBelow(child, active);
        }
    }
}
