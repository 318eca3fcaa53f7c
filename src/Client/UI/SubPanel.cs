namespace Client.UI;

/// <summary>Marks the place of another panel.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class SubPanel : ScriptComponent
{
    /// <summary>Which panel.</summary>
    public string m_panelGUID = "";

    /// <summary>The panel, while one stands here.</summary>
    [NotSaved]
    public GameObject? instance;

    /// <summary>Destroys the panel that stands here at once.</summary>
    [ForScripts]
    public void Clear()
    {
        instance?.DestroyNow();
        instance = null;
    }
}
