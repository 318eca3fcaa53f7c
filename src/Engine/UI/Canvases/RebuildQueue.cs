using Engine.UI.Elements;
using Engine.UI.Layout;

namespace Engine.UI.Canvases;

/// <summary>The lists behind <see cref="Rebuilds"/>.</summary>
internal sealed class RebuildQueue
{
    private readonly HashSet<RectTransform> _marked = [];
    private readonly List<(int Depth, RectTransform Rect)> _roots = [];
    private readonly HashSet<Graphic> _waiting = [];
    private readonly List<(int Depth, Graphic Graphic)> _running = [];

    public bool IsRunning => IsLayoutRunning || _running.Count > 0;

    public bool IsLayoutRunning { get; private set; }

    public void MarkLayout(RectTransform root) => _marked.Add(root);

    public void Add(Graphic graphic) => _waiting.Add(graphic);

    public void Remove(Graphic graphic) => _waiting.Remove(graphic);

    public void Run()
    {
        if (IsRunning)
            return;
        RunLayouts();
        // A second round for what changed during the first, such as texts whose font's texture grew.
        for (int round = 0; round < 2 && _waiting.Count > 0; round++)
            RebuildGraphics();
    }

    private void RunLayouts()
    {
        foreach (RectTransform rect in _marked)
        {
            if (rect.Exists() && rect.IsActiveAndEnabled)
                _roots.Add((rect.Level, rect));
        }
        _marked.Clear(); // what is marked from here on waits for the next frame
        _roots.Sort((one, other) => one.Depth.CompareTo(other.Depth));
        IsLayoutRunning = true;
        foreach ((_, RectTransform rect) in _roots)
            Guard.Run(rect, LayoutPass.Run);
        IsLayoutRunning = false;
        _roots.Clear();
    }

    /// <summary>Builds all that wait, those higher up in the tree first.</summary>
    private void RebuildGraphics()
    {
        foreach (Graphic graphic in _waiting)
            _running.Add((graphic.Transform.Level, graphic));
        _waiting.Clear();
        _running.Sort((one, other) => one.Depth.CompareTo(other.Depth));
        foreach ((_, Graphic graphic) in _running)
        {
            if (graphic.IsActiveAndEnabled) // another one may have switched it off
                Guard.Run(graphic, static graphic => graphic.Rebuild(RebuildStage.PreRender));
        }
        _running.Clear();
    }
}
