using System.Runtime.CompilerServices;

namespace Engine.WKit.Widgets;

/// <summary>The depths of all widgets on an object and below it, in order, so that putting one on top doesn't look at all others.</summary>
internal sealed class WidgetDepths
{
    private static readonly ConditionalWeakTable<GameObject, WidgetDepths> ByTop = [];

    private readonly SortedSet<(int Depth, int Widget)> _depths = [];
    private int _treeVersion;

    /// <summary>One above the highest; 0 when there are no widgets.</summary>
    public int Next => _depths.Count == 0 ? 0 : _depths.Max.Depth + 1;

    public static WidgetDepths Below(GameObject top)
    {
        if (ByTop.TryGetValue(top, out WidgetDepths? found) && found._treeVersion == top.Transform.TreeVersion)
            return found;
        found ??= ByTop.GetOrCreateValue(top);
        found._depths.Clear();
        foreach (WKWidget widget in top.GetComponentsInChildren<WKWidget>(includeInactive: true))
            found._depths.Add((widget.Depth, widget.InstanceId));
        found._treeVersion = top.Transform.TreeVersion;
        return found;
    }

    /// <summary>Takes in a widget that has come to the tree since the last look, when nothing else there has changed.</summary>
    public void Add(GameObject top, WKWidget widget)
    {
        _depths.Add((widget.Depth, widget.InstanceId));
        _treeVersion = top.Transform.TreeVersion;
    }

    /// <summary>Follows a change of a widget's depth wherever it counts.</summary>
    public static void Move(WKWidget widget, int from, int to)
    {
        for (Transform? node = widget.Transform; node is not null; node = node.Parent)
        {
            if (ByTop.TryGetValue(node.GameObject, out WidgetDepths? found) && found._depths.Remove((from, widget.InstanceId)))
                found._depths.Add((to, widget.InstanceId));
        }
    }
}
