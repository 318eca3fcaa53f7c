namespace Engine.UI.Canvases;

/// <summary>Elements that wait to be rebuilt, each once.</summary>
internal sealed class RebuildList
{
    private readonly HashSet<IRebuildable> _waiting = [];
    private readonly List<(int Depth, IRebuildable Element)> _running = [];

    public bool IsRunning { get; private set; }

    public int Count => _waiting.Count;

    public void Add(IRebuildable element) => _waiting.Add(element);

    public void Remove(IRebuildable element)
    {
        _waiting.Remove(element);
        for (int i = 0; i < _running.Count; i++)
        {
            if (_running[i].Element == element)
                _running[i] = (-1, element); // left out from now on; the list keeps its places
        }
    }

    /// <summary>Takes all that wait, those higher up in the tree first.</summary>
    public void Begin()
    {
        IsRunning = true;
        foreach (IRebuildable element in _waiting)
        {
            if (IsAlive(element))
                _running.Add((DepthOf(element.Transform), element));
        }
        _waiting.Clear();
        _running.Sort((one, other) => one.Depth.CompareTo(other.Depth));
    }

    public void Rebuild(RebuildStage stage) => ForEach((element, stage) => element.Rebuild(stage), stage);

    public void End(Action<IRebuildable> notify)
    {
        ForEach((element, notify) => notify(element), notify);
        _running.Clear();
        IsRunning = false;
    }

    public static int DepthOf(Transform transform)
    {
        int depth = 0;
        for (Transform? node = transform.Parent; node is not null; node = node.Parent)
            depth++;
        return depth;
    }

    private void ForEach<T>(Action<IRebuildable, T> action, T argument)
    {
        for (int i = 0; i < _running.Count; i++)
        {
            (int depth, IRebuildable element) = _running[i];
            if (depth < 0 || !IsAlive(element))
                continue;
            try
            {
                action(element, argument);
            }
            catch (Exception error)
            {
                Log.Exception(error, element);
            }
        }
    }

    private static bool IsAlive(IRebuildable element) => element is not EngineObject target || target.Exists();
}
