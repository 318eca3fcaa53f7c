using Engine.UI.Canvases;

namespace Client.UI.Models;

/// <summary>Sees to it that characters show on the topmost panel only, since they would lie over the others.</summary>
public sealed class EUIModelLayerHelper
{
    private readonly List<EUIModelLayer> _layers = [];

    public static EUIModelLayerHelper instance { get; } = new();

    public void AddLayer(EUIModelLayer? layer)
    {
        if (!layer.Exists() || _layers.Contains(layer))
            return;
        _layers.Add(layer);
        RefreshModelVisibility();
    }

    public void RemoveLayer(EUIModelLayer? layer)
    {
        if (layer is not null && _layers.Remove(layer))
            RefreshModelVisibility();
    }

    public void RefreshModelVisibility()
    {
        _layers.RemoveAll(layer => !layer.Exists());
        EUIModelLayer? best = null;
        (bool, int) bestRank = default;
        foreach (EUIModelLayer layer in _layers)
        {
            if (!layer.IsActiveAndEnabled || layer.GetComponent<Canvas>() is not { } canvas)
                continue;
            (bool, int) rank = (GUIRoot.IsOnUpperCanvas(layer.Transform), canvas.SortingOrder);
            if (best is null || rank.CompareTo(bestRank) > 0)
                (best, bestRank) = (layer, rank);
        }
        if (best is null)
            return;
        foreach (EUIModelLayer layer in _layers)
        {
            foreach (EUIModel2 view in layer.models)
                view.IfExists()?.Enabled = layer == best;
        }
    }
}
