using Client.UI;
using Engine;
using Engine.Assets;

namespace Client.Update.Panels;

/// <summary>Shows panels before the scripts are there, and takes them away together when the update has ended.</summary>
public sealed class UpdateUiLoader
{
    private readonly HashSet<GameObject> _panels = [];

    /// <summary>Makes an object from a built-in resource; none when that is missing, which is logged.</summary>
    public static GameObject? Instantiate(string path, GameObject? parent)
    {
        if (BuiltInResources.Load<GameObject>(path) is { } template)
            return template.Clone(parent?.Transform);
        Log.Error($"the built-in resource \"{path}\" is missing");
        return null;
    }

    /// <summary>Makes a panel from a built-in resource.</summary>
    /// <returns>None when the resource is missing.</returns>
    public GameObject? LoadPanel(string path)
    {
        GameObject? panel = Instantiate(path, GUIRoot.GetEUIRootObj());
        if (panel is not null)
            _panels.Add(panel);
        return panel;
    }

    /// <inheritdoc cref="LoadPanel"/>
    public GameObject? LoadPrefab(string path) => LoadPanel(path);

    /// <summary>Makes a panel and returns a component of it; none when it has none of that class.</summary>
    public T? FindComponent<T>(string path) where T : Component => LoadPanel(path)?.GetComponent<T>();

    public void Close(GameObject panel)
    {
        _panels.Remove(panel);
        if (panel.Exists())
            panel.Destroy();
    }

    public void CloseAll()
    {
        foreach (GameObject panel in _panels.ToArray())
            Close(panel);
    }
}
