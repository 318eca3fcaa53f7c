using Engine.UI.Elements;
using Engine.UI.Layout;

namespace Engine.UI.Canvases;

/// <summary>What has to be laid out or drawn anew before the next picture.</summary>
/// <remarks>
/// Layouts come first, from the top of the tree down, then meshes. A layout that is marked while layouts are running waits
/// for the next frame, so that elements that change each other can't hold up the frame.
/// </remarks>
public static class Rebuilds
{
    /// <summary>Whether layouts or meshes are being worked out right now.</summary>
    public static bool IsRunning => Queue.IsRunning;

    /// <summary>Whether layouts are being worked out right now.</summary>
    public static bool IsLayoutRunning => Queue.IsLayoutRunning;

    private static RebuildQueue Queue => UISystem.Current.Rebuilds;

    /// <summary>Has a graphic's mesh or material brought up to date.</summary>
    public static void Register(Graphic graphic) => Queue.Add(graphic);

    public static void Unregister(Graphic graphic) => Queue.Remove(graphic);

    /// <summary>Has the layout of a rectangle worked out anew, together with the layouts around it that depend on it.</summary>
    public static void MarkLayout(RectTransform rect)
    {
        if (LayoutPass.RootOf(rect) is { } root)
            Queue.MarkLayout(root);
    }

    /// <summary>Lays out a rectangle and everything below it inside the call.</summary>
    public static void LayOutNow(RectTransform rect) => LayoutPass.Run(rect);
}
