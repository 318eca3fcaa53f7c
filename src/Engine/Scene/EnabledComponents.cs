namespace Engine.Scene;

/// <summary>The components of a kind that are on, as one object has them. Any may come and go meanwhile.</summary>
internal ref struct EnabledComponents<T>(List<Component> components) where T : class
{
    private int _next;

    public T Current { get; private set; } = null!;

    public readonly EnabledComponents<T> GetEnumerator() => this;

    public bool MoveNext()
    {
        while (_next < components.Count)
        {
            if (components[_next++] is not { IsActiveAndEnabled: true } component || component is not T match)
                continue;
            Current = match;
            return true;
        }
        return false;
    }

    /// <summary>Takes a step for each; one that fails costs only itself.</summary>
    public readonly void ForEach(Action<T> step)
    {
        foreach (T component in this)
            Guard.Run(component, step);
    }
}
