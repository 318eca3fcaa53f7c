using Engine.UI.Controls;

namespace Client.UI.Controls;

/// <summary>Shows some objects while the toggle on its object is on, and others while it is off.</summary>
public sealed class EUIToggleObjects : ScriptComponent
{
    public List<GameObject?> activate = [];
    public List<GameObject?> deactivate = [];

    public override void OnCreate()
    {
        if (GetComponent<Toggle>() is not { } toggle)
            return;
        OnToggle(toggle.IsOn);
        toggle.OnValueChanged.AddListener(OnToggle);
    }

    public void OnToggle(bool isOn)
    {
        if (!Enabled)
            return;
        activate.SetActive(isOn);
        deactivate.SetActive(!isOn);
    }
}
