using Engine.Scene.Saving;
using Engine.UI.Events;
using Engine.WKit.Events;

namespace Engine.WKit.Controls;

/// <summary>Does something when it is clicked.</summary>
[ForScripts]
[Requires(typeof(WKListener))]
public sealed class WKButton : ScriptComponent
{
    private static WKButton? _current;

    /// <summary>The button whose <see cref="Clicked"/> is running.</summary>
    public static WKButton? Current => _current;

    [Saved]
    public UIEvent Clicked { get; set; } = new();

    public void OnClick()
    {
        if (IsActiveAndEnabled)
            this.Raise(Clicked, ref _current);
    }
}
