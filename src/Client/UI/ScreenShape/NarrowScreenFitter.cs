using Engine.Device;

namespace Client.UI.ScreenShape;

/// <summary>Draws panels larger on narrow screens, such as upright ones, where the usual size would leave their texts hard to read.</summary>
/// <remarks>For games whose panels also fit the smaller of the two sizes.</remarks>
public sealed class NarrowScreenFitter : ScriptComponent
{
    /// <summary>Up to this width for a height of 1, the smaller size leaves panels nearly as much height as the larger one.</summary>
    private const float Narrow = 1.38f;

    public override void OnDisable() => GUIRoot.IsForNarrowScreen = false;

    public override void OnFrame()
    {
        bool isNarrow = Screen.Width < Screen.Height * Narrow;
        if (GUIRoot.IsForNarrowScreen == isNarrow)
            return;
        GUIRoot.IsForNarrowScreen = isNarrow;
        GUIRoot.GetEUIRoot(); // sets the size
    }
}
