namespace Engine.Scene;

/// <summary>A part of a scene object.</summary>
/// <remarks>
/// Its life: fields filled from the file, created (inside the add or clone call when the object is active, else at its
/// first activation), enabled and disabled any number of times, destroyed. An exception ends only the callback it was
/// thrown in.
/// </remarks>
[ForScripts]
public abstract class Component : EngineObject
{
    private GameObject? _gameObject;

    /// <summary>The object this component belongs to.</summary>
    public GameObject GameObject => IsGone ? throw new DestroyedObjectException(this) : _gameObject!;

    public Transform Transform => GameObject.Transform;

    /// <summary>A component is named like its object.</summary>
    public override string Name
    {
        get => _gameObject?.Name ?? "";
        set => GameObject.Name = value;
    }

    /// <summary>Enabled on an object that is active in the scene.</summary>
    public bool IsActiveAndEnabled { get; private set; }

    /// <summary>Whether <see cref="OnCreate"/> has run, or is running.</summary>
    internal bool IsCreated { get; private set; }

    /// <summary>False once it has been removed by itself; a destroyed object keeps its components to the end of the frame.</summary>
    internal bool IsThere => !IsDestroyed || _gameObject is { IsDestroyed: true };

    /// <summary>Whether this component itself is switched on.</summary>
    internal virtual bool IsSwitchedOn => true;

    public T? GetComponent<T>() where T : class => GameObject.GetComponent<T>();

    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
        => GameObject.GetComponentInChildren<T>(includeInactive);

    public T? GetComponentInParent<T>() where T : class => GameObject.GetComponentInParent<T>();

    public T[] GetComponentsInChildren<T>(bool includeInactive = false) where T : class
        => GameObject.GetComponentsInChildren<T>(includeInactive);

    /// <summary>Runs once, before everything else. Fields from a file or a clone are set, parents and children exist.</summary>
    [NotForScripts]
    public virtual void OnCreate() { }

    /// <summary>Runs each time the component comes into action.</summary>
    [NotForScripts]
    public virtual void OnEnable() { }

    /// <summary>Runs each time the component goes out of action, and before its destruction.</summary>
    [NotForScripts]
    public virtual void OnDisable() { }

    /// <summary>Runs once, at the end, if <see cref="OnCreate"/> ran.</summary>
    [NotForScripts]
    public virtual void OnDestroy() { }

    internal void Attach(GameObject owner) => _gameObject = owner;

    /// <summary>Brings the component in line with its object and its own switch.</summary>
    internal void Refresh()
    {
        if (IsEnding)
            return;
        bool objectIsActive = _gameObject is { ActiveInHierarchy: true };
        if (objectIsActive && !IsCreated)
        {
            IsCreated = true;
            Guard.Run(this, static component => component.OnCreate());
            objectIsActive = _gameObject is { ActiveInHierarchy: true };
        }
        bool shouldRun = objectIsActive && IsSwitchedOn && !IsEnding;
        if (shouldRun == IsActiveAndEnabled)
            return;
        IsActiveAndEnabled = shouldRun;
        if (shouldRun)
        {
            (this as IListed)?.Join();
            Guard.Run(this, static component => component.OnEnable());
            if (IsActiveAndEnabled)
                JoinFrames();
        }
        else
            Stop();
    }

    /// <summary>Enters the lists of what runs each frame.</summary>
    internal virtual void JoinFrames() { }

    /// <summary>Leaves those lists that need to be told.</summary>
    internal virtual void LeaveFrames() { }

    protected override void ReleaseResources()
    {
        if (IsActiveAndEnabled)
        {
            IsActiveAndEnabled = false;
            Stop();
        }
        if (IsCreated)
            Guard.Run(this, static component => component.OnDestroy());
        _gameObject?.Forget(this);
    }

    private void Stop()
    {
        LeaveFrames();
        (this as IListed)?.Leave();
        Guard.Run(this, static component => component.OnDisable());
    }
}
