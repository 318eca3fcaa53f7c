using Client.Settings;
using Engine.Device;

namespace Client.UI;

/// <summary>Draws panels larger on narrow screens, such as upright ones, where the usual size would leave their texts hard to read.</summary>
/// <remarks>For games whose panels also fit the smaller of the two sizes.</remarks>
public sealed class NarrowScreenFitter : ScriptComponent
{
    /// <summary>Up to this width for a height of 1, the smaller size leaves panels nearly as much height as the larger one.</summary>
    private const float Narrow = 1.38f;

    public override void OnFrame()
    {
        int index = Screen.Width < Screen.Height * Narrow ? 1 : 0;
        if (!ClientHost.Instance.Exists() || ClientHost.Instance.m_index == index)
            return;
        ClientHost.Instance.m_index = index;
        GUIRoot.GetEUIRoot(); // sets the size
    }
}
