using Engine.Scene.Saving;
using Engine.UI.Events;
using Engine.WKit.Events;

namespace Engine.WKit.Controls;

/// <summary>Does something when it is clicked.</summary>
[ForScripts]
[Requires(typeof(WKListener))]
public sealed class WKButton : ScriptComponent
{
    /// <summary>The button whose <see cref="Clicked"/> is running.</summary>
    public static WKButton? Current => Sender<WKButton>.Current;

    [Saved]
    public UIEvent Clicked { get; set; } = new();

    public void OnClick()
    {
        if (IsActiveAndEnabled)
            Sender<WKButton>.Raise(this, Clicked.Invoke);
    }
}
