namespace Engine.Scene;

public sealed partial class GameObject
{
    /// <summary>Adds a component; its <see cref="Component.OnCreate"/> has run when this returns, if the object is active.</summary>
    public T AddComponent<T>() where T : Component => (T)AddComponent(typeof(T));

    /// <summary>Adds a component by its class.</summary>
    /// <exception cref="ArgumentException">The class can't stand on its own, or is a second plain transform.</exception>
    public Component AddComponent(Type type) => Attach(type, isRunning: true);

    /// <summary>The first component of a class, an ancestor class or an interface; none when missing.</summary>
    public T? GetComponent<T>() where T : class
    {
        foreach (Component component in Components)
        {
            if (component is T match && component.IsThere)
                return match;
        }
        return null;
    }

    public Component? GetComponent(Type type)
    {
        foreach (Component component in Components)
        {
            if (type.IsInstanceOfType(component) && component.IsThere)
                return component;
        }
        return null;
    }

    [NotForScripts]
    public T GetOrAddComponent<T>() where T : Component => GetComponent<T>() ?? AddComponent<T>();

    public T[] GetComponents<T>() where T : class
    {
        List<T> found = [];
        GetComponents(found);
        return [.. found];
    }

    /// <summary>Adds all matches on this object to a list.</summary>
    public void GetComponents<T>(List<T> results) where T : class
    {
        foreach (Component component in Components)
        {
            if (component is T match && component.IsThere)
                results.Add(match);
        }
    }

    /// <summary>The first match on this object or below it: the object first, then depth first in child order.</summary>
    /// <param name="includeInactive">Whether objects that are inactive in the scene count too.</param>
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
    {
        if ((includeInactive || ActiveInHierarchy) && GetComponent<T>() is { } own)
            return own;
        foreach (Transform child in _transform.Children)
        {
            if (Holds(child) && child.GameObject.GetComponentInChildren<T>(includeInactive) is { } found)
                return found;
        }
        return null;
    }

    public T[] GetComponentsInChildren<T>(bool includeInactive = false) where T : class
    {
        List<T> found = [];
        GetComponentsInChildren(found, includeInactive);
        return [.. found];
    }

    /// <summary>Adds all matches on this object and below it to a list, in the order of the tree.</summary>
    public void GetComponentsInChildren<T>(List<T> results, bool includeInactive = false) where T : class
    {
        if (includeInactive || ActiveInHierarchy)
            GetComponents(results);
        foreach (Transform child in _transform.Children)
        {
            if (Holds(child))
                child.GameObject.GetComponentsInChildren(results, includeInactive);
        }
    }

    /// <summary>The nearest match on this object or above it, inactive objects included.</summary>
    public T? GetComponentInParent<T>() where T : class
    {
        for (Transform? node = _transform; node is not null; node = node.Parent)
        {
            if (node.GameObject.GetComponent<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>All matches on this object and above it, nearest first.</summary>
    public T[] GetComponentsInParent<T>(bool includeInactive = false) where T : class
    {
        List<T> found = [];
        for (Transform? node = _transform; node is not null; node = node.Parent)
        {
            if (includeInactive || node.GameObject.ActiveInHierarchy)
                node.GameObject.GetComponents(found);
        }
        return [.. found];
    }

    /// <summary>The components of a kind that are on.</summary>
    internal EnabledComponents<T> Enabled<T>() where T : class => new(Components);

    /// <summary>The nearest component of a kind that is on, on this object or above it.</summary>
    internal T? FindEnabled<T>() where T : class
    {
        for (Transform? node = _transform; node is not null; node = node.Parent)
        {
            foreach (T match in node.GameObject.Enabled<T>())
                return match;
        }
        return null;
    }

    /// <summary>Takes away what somebody has hung on an object that was lent to him: components and children.</summary>
    /// <param name="own">The components that stay.</param>
    [NotForScripts]
    public void Strip(params ReadOnlySpan<Component> own)
    {
        foreach (Component part in Components)
        {
            if (part != _transform && !own.Contains(part))
                part.Destroy();
        }
        while (_transform.ChildCount > 0)
        {
            GameObject child = _transform.GetChild(_transform.ChildCount - 1).GameObject;
            child.SetActive(false); // it would be seen once more
            child._transform.SetParent(null, keepWorldPlacement: false);
            child.Destroy(); // not now: it may be what ends the loan
        }
    }

    /// <summary>Makes a component, with those that it can't do without, and attaches it without running anything.</summary>
    internal Component AttachNew(Type type) => Attach(type, isRunning: false);

    private Component Attach(Type type, bool isRunning)
    {
        if (IsGone)
            throw new DestroyedObjectException(this);
        if (type.IsAbstract || !typeof(Component).IsAssignableFrom(type))
            throw new ArgumentException($"{type.Name} is no component that an object can have", nameof(type));
        if (type == typeof(Transform) || (typeof(Transform).IsAssignableFrom(type) && _transform.GetType() != typeof(Transform)))
            throw new ArgumentException($"{this} has its {_transform.GetType().Name} already", nameof(type));
        foreach (Type required in ComponentClass.Of(type).Required)
        {
            if (GetComponent(required) is null)
                Attach(required, isRunning);
        }
        Component component = AttachAlone(type);
        if (isRunning)
            component.Refresh();
        return component;
    }

    private Component AttachAlone(Type type)
    {
        Component component = (Component)Activator.CreateInstance(type, nonPublic: true)!;
        component.Attach(this);
        if (component is Transform transform)
        {
            Transform old = _transform;
            transform.Replace(old);
            _transform = transform;
            Components[0] = transform;
            old.DestroyNow();
        }
        else
            Components.Add(component);
        return component;
    }
}
