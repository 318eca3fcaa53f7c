using Client.Drama.Paths;

namespace Client.Drama;

/// <summary>A scene that plays by itself: the events below this object, each of which wakes those below it.</summary>
[ForScripts(OnlyMarked = true)]
public class WDrama : ScriptComponent
{
    /// <summary>Things that events have given a name.</summary>
    public readonly Dictionary<string, EngineObject> objs = [];

    private readonly List<WEvent> _rootEvents = [];
    private readonly List<WEvent> _startedEvents = [];

    /// <summary>At first the name of its object.</summary>
    [ForScripts]
    public string identity { get; set; } = "";

    /// <summary>Whether the scripts have heard of the end.</summary>
    public bool isFinished { get; protected set; }

    public override void OnCreate() => identity = Name;

    public override void OnStart()
    {
        if (GetComponent<WEvent>() is null)
            FindRootEvents(Transform);
        else if (GetComponent<CGCameraMove>() is null) // that one brings its drama along, only to have one
            Log.Error("Drama can't have Event too:" + Name);
    }

    /// <summary>Notes an event that has begun, to release it one day.</summary>
    public void RegisterEvent(WEvent started) => _startedEvents.Add(started);

    public void UnRegisterEvent(WEvent started) => _startedEvents.Remove(started);

    public void RegisterObject(string name, EngineObject target) => objs[name] = target;

    public void UnRegisterObject(string name) => objs.Remove(name);

    public EngineObject? GetEngineObject(string name) => objs.GetValueOrDefault(name);

    public bool IsFinish() => _rootEvents.TrueForAll(root => root.IsAllFinish());

    /// <summary>Releases what has begun, the last first.</summary>
    [ForScripts]
    public void ReleaseResource()
    {
        WEvent[] started = [.. _startedEvents];
        _startedEvents.Clear(); // scripts hear of each release, and may come here again
        foreach (WEvent begun in started.Reverse())
            begun.ReleaseResource();
        objs.Clear();
    }

    private void FindRootEvents(Transform above)
    {
        foreach (Transform child in above.Children)
        {
            if (!child.GameObject.ActiveSelf)
                continue;
            if (child.GetComponent<WEvent>() is not { } root)
                FindRootEvents(child);
            else if (root.Enabled)
                _rootEvents.Add(root);
        }
    }
}
