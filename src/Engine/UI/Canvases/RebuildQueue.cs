using Engine.UI.Layout;

namespace Engine.UI.Canvases;

/// <summary>The lists behind <see cref="Rebuilds"/>.</summary>
internal sealed class RebuildQueue
{
    private readonly HashSet<RectTransform> _marked = [];
    private readonly List<(int Depth, RectTransform Rect)> _roots = [];

    public RebuildList Layouts { get; } = new();

    public RebuildList Graphics { get; } = new();

    public void MarkLayout(RectTransform root) => _marked.Add(root);

    public void Run()
    {
        if (Layouts.IsRunning || Graphics.IsRunning)
            return;
        if (Layouts.Count > 0 || _marked.Count > 0)
        {
            Layouts.Begin();
            Layouts.Rebuild(RebuildStage.PreLayout);
            Layouts.Rebuild(RebuildStage.Layout);
            RunMarkedLayouts();
            Layouts.Rebuild(RebuildStage.PostLayout);
            Layouts.End(element => element.LayoutComplete());
        }
        // A second round for what changed during the first, such as texts whose font's texture grew.
        for (int round = 0; round < 2 && Graphics.Count > 0; round++)
        {
            Graphics.Begin();
            Graphics.Rebuild(RebuildStage.PreRender);
            Graphics.Rebuild(RebuildStage.LatePreRender);
            Graphics.End(element => element.GraphicUpdateComplete());
        }
    }

    private void RunMarkedLayouts()
    {
        foreach (RectTransform rect in _marked)
        {
            if (rect.Exists() && rect.IsActiveAndEnabled)
                _roots.Add((RebuildList.DepthOf(rect), rect));
        }
        _marked.Clear(); // what is marked from here on waits for the next frame
        _roots.Sort((one, other) => one.Depth.CompareTo(other.Depth));
        foreach ((_, RectTransform rect) in _roots)
            LayoutPass.Run(rect);
        _roots.Clear();
    }
}
