using Engine.UI.Layout;

namespace Engine.UI.Canvases;

/// <summary>What has to be laid out or drawn anew before the next picture.</summary>
/// <remarks>
/// Layouts come first, from the top of the tree down, then meshes. A layout that registers while layouts are being rebuilt
/// waits for the next frame, so that elements that change each other can't hold up the frame.
/// </remarks>
public static class Rebuilds
{
    /// <summary>Whether layouts or meshes are being rebuilt right now.</summary>
    public static bool IsRunning => IsLayoutRunning || Queue.Graphics.IsRunning;

    /// <summary>Whether layouts are being rebuilt right now.</summary>
    public static bool IsLayoutRunning => Queue.Layouts.IsRunning;

    private static RebuildQueue Queue => UISystem.Current.Rebuilds;

    public static void RegisterForLayout(IRebuildable element) => Queue.Layouts.Add(element);

    public static void RegisterForGraphic(IRebuildable element) => Queue.Graphics.Add(element);

    public static void Unregister(IRebuildable element)
    {
        Queue.Layouts.Remove(element);
        Queue.Graphics.Remove(element);
    }

    /// <summary>Has the layout of a rectangle worked out anew, together with the layouts around it that depend on it.</summary>
    public static void MarkLayout(RectTransform rect)
    {
        if (LayoutPass.RootOf(rect) is { } root)
            Queue.MarkLayout(root);
    }

    /// <summary>Lays out a rectangle and everything below it inside the call.</summary>
    public static void LayOutNow(RectTransform rect) => LayoutPass.Run(rect);
}
