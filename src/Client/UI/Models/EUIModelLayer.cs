namespace Client.UI.Models;

/// <summary>Holds the views of a panel together, on the panel's topmost object.</summary>
public sealed class EUIModelLayer : ScriptComponent
{
    private readonly List<EUIModel2> _models = [];

    public IReadOnlyList<EUIModel2> models => _models;

    public void Add(EUIModel2 view)
    {
        if (!_models.Contains(view))
            _models.Add(view);
        EUIModelLayerHelper.instance.RefreshModelVisibility();
    }

    public void Remove(EUIModel2 view)
    {
        if (_models.Remove(view))
            EUIModelLayerHelper.instance.RefreshModelVisibility();
    }

    public override void OnCreate() => EUIModelLayerHelper.instance.AddLayer(this);

    public override void OnEnable() => EUIModelLayerHelper.instance.RefreshModelVisibility();

    public override void OnDisable() => EUIModelLayerHelper.instance.RefreshModelVisibility();

    public override void OnDestroy() => EUIModelLayerHelper.instance.RemoveLayer(this);
}
