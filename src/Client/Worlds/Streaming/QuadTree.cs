namespace Client.Worlds.Streaming;

/// <summary>Decides which leaves of a map are loaded while somebody moves through it.</summary>
/// <remarks>
/// A leaf waits to be loaded, is held, and waits to be unloaded. Whoever loads the objects takes the lists and then calls
/// <see cref="PruneQueues"/>; until then a leaf may be held and still wait to be loaded.
/// </remarks>
public sealed class QuadTree
{
    private readonly RectNode _root;
    private readonly HashSet<QuadTreeNode> _held = [], _toLoad = [], _toUnload = [];
    private readonly HashSet<QuadTreeNode> _entered = [], _left = []; // by the last step into another leaf; reused
    private QuadTreeNode? _current;
    private float _refreshTime, _queueTime;

    /// <param name="rect">The map on the ground.</param>
    public QuadTree(Rect rect)
    {
        _root = new(rect);
        QuadTreeUtil.Build(_root);
    }

    public void AddItem(SceneQtreeeUserData item) => _root.Insert(item);

    /// <summary>Runs every frame; most of the time there is nothing to do.</summary>
    /// <param name="x">Where somebody is.</param>
    /// <param name="y">The same on the world's z axis.</param>
    public void Update(float x, float y)
    {
        float now = (float)Clock.Time;
        if (now - _refreshTime > QuadTreeSettings.RefreshInterval)
        {
            _refreshTime = now;
            QuadTreeNode? leaf = QuadTreeUtil.FindLeafAt(_root, new(x, y));
            if (leaf != _current && leaf is not null)
                Refresh(leaf);
            _current = leaf;
        }
        if (now - _queueTime > QuadTreeSettings.QueueInterval)
        {
            _queueTime = now;
            _held.UnionWith(_toLoad);
        }
    }

    /// <summary>The leaves whose objects should be there.</summary>
    public HashSet<QuadTreeNode> GetHoldingLeaves() => _held;

    /// <summary>The leaves whose objects are to be loaded.</summary>
    public HashSet<QuadTreeNode> GetSwapInQueue() => _toLoad;

    /// <summary>The leaves whose objects are to be unloaded.</summary>
    public HashSet<QuadTreeNode> GetSwapOutQueue() => _toUnload;

    /// <summary>Ends the waiting of leaves that are held by now, and of those to be unloaded.</summary>
    public void PruneQueues()
    {
        _toLoad.ExceptWith(_held);
        _toUnload.Clear();
    }

    private void Refresh(QuadTreeNode leaf)
    {
        QuadTreeUtil.QueryLeaves(_root, leaf, _held, _entered, _left);
        _held.ExceptWith(_left);
        _toLoad.ExceptWith(_left); // or it would be held again at once
        _toUnload.UnionWith(_left);
        _toLoad.UnionWith(_entered);
        _toUnload.ExceptWith(_entered); // one that comes back before it was unloaded must stay
    }
}
