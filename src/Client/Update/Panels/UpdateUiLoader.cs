using Client.UI;
using Client.UI.Texts;
using Engine.Assets;
using Engine.UI.Fonts;
using Engine.WKit;
using Engine.WKit.Widgets;

namespace Client.Update.Panels;

/// <summary>Shows panels before the scripts are there, and takes them away together when the update has ended.</summary>
public sealed class UpdateUiLoader : WorldSystem
{
    /// <summary>Seconds that the screen stays on for the player to read a dialog.</summary>
    private const int SleepDelay = 30;
    private const int SleepPriority = 30000;

    private readonly HashSet<GameObject> _panels = [];

    /// <summary>Whether the player is being asked or told something: then nothing else shows.</summary>
    internal bool HasDialog => _panels.Any(static panel => panel.Exists() && panel.GetComponent<UIPanelUpdate>() is null);

    /// <summary>Makes an object from a built-in resource; none when that is missing, which is logged.</summary>
    public static GameObject? Instantiate(string path, GameObject? parent)
    {
        GameObject? panel = Load(path)?.Clone(parent?.Transform);
        if (panel is not null)
            Translation.Apply(panel);
        return panel;
    }

    /// <summary>Makes a panel from a built-in resource.</summary>
    /// <returns>None when the resource is missing.</returns>
    public GameObject? LoadPanel(string path)
    {
        if (Load(path) is not { } template)
            return null;
        GameObject panel = WKTools.AddChild(GUIRoot.GetUIRootObj(), template);
        foreach (WKLabel label in panel.GetComponentsInChildren<WKLabel>(includeInactive: true))
            label.Font ??= Font.Default;
        Translation.Apply(panel);
        _panels.Add(panel);
        return panel;
    }

    /// <summary>Makes a panel that the player has to look at now.</summary>
    /// <inheritdoc cref="LoadPanel"/>
    public GameObject? LoadDialog(string path)
    {
        GameObject? panel = LoadPanel(path);
        if (panel is not null)
            UpdateMsgBoxSleepControl.AddSleepControl(panel, SleepDelay, SleepPriority);
        return panel;
    }

    /// <summary>Makes a dialog and returns a component of it; none when it has none of that class.</summary>
    public T? FindComponent<T>(string path) where T : Component => LoadDialog(path)?.GetComponent<T>();

    public void Close(GameObject panel)
    {
        _panels.Remove(panel);
        panel.IfExists()?.Destroy();
    }

    public void Close(Component component) => Close(component.GameObject);

    public void CloseAll()
    {
        foreach (GameObject panel in _panels.ToArray())
            Close(panel);
    }

    private static GameObject? Load(string path)
    {
        GameObject? template = BuiltInResources.Load<GameObject>(path);
        if (template is null)
            Log.Error($"the built-in resource \"{path}\" is missing");
        return template;
    }
}
