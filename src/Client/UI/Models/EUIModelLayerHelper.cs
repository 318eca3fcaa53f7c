using Engine.UI.Canvases;

namespace Client.UI.Models;

/// <summary>Sees to it that characters show on the topmost panel only, since they would lie over the others.</summary>
public sealed class EUIModelLayerHelper : WorldSystem
{
    private readonly List<EUIModelLayer> _layers = [];

    public static EUIModelLayerHelper instance => World.Current.System<EUIModelLayerHelper>();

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
        EUIModelLayer? best = _layers.Where(layer => layer.IsActiveAndEnabled && layer.GetComponent<Canvas>() is not null)
            .MaxBy(layer => (GUIRoot.IsOnUpperCanvas(layer.Transform), layer.GetComponent<Canvas>()!.SortingOrder));
        if (best is null)
            return;
        foreach (EUIModelLayer layer in _layers)
        {
            foreach (EUIModel2 view in layer.models)
                view.IfExists()?.Enabled = layer == best;
        }
    }
}
