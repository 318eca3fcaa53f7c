namespace Engine.Scene;

/// <summary>A thing of the scene: a name, a place in the tree, and the components that make it what it is.</summary>
[ForScripts]
public sealed partial class GameObject : EngineObject
{
    public const string Untagged = "Untagged";

    private Transform _transform;
    private bool _hasToldActive; // what the components were last told about ActiveInHierarchy

    /// <summary>Makes an active object at the top of the scene.</summary>
    public GameObject(string name = "", params ReadOnlySpan<Type> components) : this(name, isInWorld: true)
    {
        World.Current.Roots.Add(_transform);
        RefreshActive();
        foreach (Type type in components)
            AddComponent(type);
    }

    private GameObject(string name, bool isInWorld)
    {
        Name = name;
        IsInWorld = isInWorld;
        _transform = new Transform();
        _transform.Attach(this);
        Components.Add(_transform);
    }

    /// <summary>Told once when the object is to be destroyed, while it and all below it still exist: time to take back what was lent to it.</summary>
    public event Action? Destroying;

    public override string Name
    {
        get => base.Name;
        set
        {
            if (ActiveInHierarchy)
                World.Current.Search.CountName(base.Name, -1);
            base.Name = value;
            if (ActiveInHierarchy)
                World.Current.Search.CountName(base.Name, 1);
        }
    }

    [ForScripts(HandsOn = true)]
    public Transform Transform => IsGone ? throw new DestroyedObjectException(this) : _transform;

    /// <summary>This object's own switch; an inactive parent hides it all the same.</summary>
    public bool ActiveSelf { get; private set; } = true;

    /// <summary>Whether this object and everything above it are switched on.</summary>
    public bool ActiveInHierarchy { get; private set; }

    /// <summary>0 to 31, see <see cref="Layers"/>.</summary>
    public int Layer
    {
        get;
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(value, Layers.Count);
            if (Fields.Change(ref field, value))
                TellRenderers();
        }
    }

    public string Tag { get; set => field = string.IsNullOrEmpty(value) ? Untagged : value; } = Untagged;

    /// <summary>Never moves, so drawing may put it together with others.</summary>
    public bool IsStatic
    {
        get;
        set
        {
            if (Fields.Change(ref field, value))
                TellRenderers();
        }
    }

    /// <summary>Stays when the next scene is loaded. Only counts at the top of the scene.</summary>
    public bool SurvivesSceneLoads { get; set; }

    /// <summary>Made by a component above for itself, such as the open list of a dropdown: clones of that one go without it.</summary>
    [NotForScripts]
    public bool IsTransient { get; set; }

    /// <summary>False for templates: they lie outside the scene and never run.</summary>
    internal bool IsInWorld { get; private set; }

    /// <remarks>To be read only; a plain list, so that loops over it are quick and allocate nothing.</remarks>
    internal List<Component> Components { get; } = [];

    public void SetActive(bool active)
    {
        if (ActiveSelf == active)
            return;
        ActiveSelf = active;
        RefreshActive();
    }

    /// <summary>A new object outside the scene, for loaders to fill.</summary>
    internal static GameObject CreateTemplate(string name, bool activeSelf)
        => new(name, isInWorld: false) { ActiveSelf = activeSelf };

    /// <summary>Puts a built tree into the scene and brings it to life.</summary>
    internal void EnterWorld(Transform? parent)
    {
        TakePlace(parent);
        TellActive();
        parent?.NoteChildrenChange();
    }

    /// <summary>Puts a built tree into the scene, where others find it; nothing of it runs before <see cref="TellActive"/>.</summary>
    internal void TakePlace(Transform? parent)
    {
        parent?.CheckRoomFor(_transform);
        if (parent is null)
            World.Current.Roots.Add(_transform);
        else
            parent.AdoptBuilt(_transform);
        _transform.MarkChanged();
        _transform.OnParentChanged(keptWorldPlacement: false);
        SetInWorld(parent is null || parent.GameObject.IsInWorld);
        WorkOutActive();
    }

    internal void SetInWorld(bool isInWorld)
    {
        if (IsInWorld == isInWorld)
            return;
        IsInWorld = isInWorld;
        foreach (Transform child in _transform.Children)
            child.GameObject.SetInWorld(isInWorld);
    }

    /// <summary>Works out whether the object is active and tells its components and children if that has changed.</summary>
    internal void RefreshActive()
    {
        if (IsGone)
            return;
        WorkOutActive();
        TellActive();
    }

    /// <summary>Tells the components of this object and of all below it whether they are active now.</summary>
    internal void TellActive()
    {
        bool isActive = ActiveInHierarchy;
        if (_hasToldActive == isActive)
            return;
        _hasToldActive = isActive;
        for (int i = 0; i < Components.Count && _hasToldActive == isActive;)
        {
            Component component = Components[i];
            component.Refresh();
            if (!isActive && component is ScriptComponent { HasRoutines: true } script)
                script.StopAllRoutines();
            // The callback may have removed components. Telling one twice does nothing, so begin again then.
            i = i < Components.Count && Components[i] == component ? i + 1 : 0;
        }

        // Callbacks may rearrange the children, so walk over a copy.
        int count = _transform.ChildCount;
        if (count == 0)
            return;
        Transform[] children = System.Buffers.ArrayPool<Transform>.Shared.Rent(count);
        _transform.Children.CopyTo(children);
        for (int i = 0; i < count; i++)
        {
            if (!children[i].IsGone)
                children[i].GameObject.TellActive();
        }
        System.Buffers.ArrayPool<Transform>.Shared.Return(children, clearArray: true);
    }

    /// <summary>Settles the whole tree before the first callback, so that each finds the others as they will be.</summary>
    private void WorkOutActive()
    {
        bool isActive = ActiveSelf && IsInWorld && _transform.Parent is not { GameObject.ActiveInHierarchy: false };
        if (isActive == ActiveInHierarchy)
            return;
        ActiveInHierarchy = isActive;
        World.Current.Search.CountName(Name, isActive ? 1 : -1);
        foreach (Transform child in _transform.Children)
            child.GameObject.WorkOutActive();
    }

    internal override void MarkDestroyed()
    {
        if (IsDestroyed)
            return;
        Action? told = Destroying;
        Destroying = null; // whoever hears of it may destroy the object too
        foreach (Action handler in Delegate.EnumerateInvocationList(told))
            Guard.Run(handler, this);
        base.MarkDestroyed();
        foreach (Component component in Components)
            component.MarkDestroyed();
        foreach (Transform child in _transform.Children)
            child.GameObject.MarkDestroyed();
    }

    protected override void ReleaseResources()
    {
        ActiveSelf = false;
        RefreshActive();
        while (_transform.ChildCount > 0)
        {
            GameObject child = _transform.GetChild(_transform.ChildCount - 1).GameObject;
            child.MarkDestroyed(); // it may have joined after the call of Destroy
            child.FinishDestruction();
            if (!child.IsGone) // its own destruction has led to this one and goes on afterwards
                child._transform.Detach();
        }
        for (int i = Components.Count - 1; i >= 0; i--)
        {
            if (i < Components.Count)
                Components[i].FinishDestruction();
        }
        if (IsInWorld || _transform.Parent is not null)
            _transform.Detach();
    }

    /// <summary>False for a child that has been destroyed by itself and only waits for the end of the frame.</summary>
    private bool Holds(Transform child) => !child.IsDestroyed || IsDestroyed;

    /// <summary>Drops a component that has been destroyed, and destroys those that can't do without it.</summary>
    internal void Forget(Component component)
    {
        if (component == _transform)
            return;
        Components.Remove(component);
        for (int i = Components.Count - 1; i >= 0 && !IsDestroyed; i--)
        {
            if (i < Components.Count && Misses(Components[i], component))
                Components[i].DestroyNow();
        }
    }

    private bool Misses(Component component, Component gone)
    {
        foreach (Type required in ComponentClass.Of(component.GetType()).Required)
        {
            if (required.IsInstanceOfType(gone) && GetComponent(required) is null)
                return true;
        }
        return false;
    }
}
