using Engine.UI.Events;
using Engine.WKit.Events;
using Engine.WKit.Panels;

namespace Engine.WKit.Controls;

/// <summary>Brings the contents of the panel on its object to a place, fast at first and gently at the end.</summary>
/// <remarks>It switches itself off when it is there.</remarks>
[ForScripts]
[Requires(typeof(WKPanel))]
public sealed class WKSpringPanel : ScriptComponent
{
    /// <summary>The component whose <see cref="Finished"/> is running.</summary>
    public static WKSpringPanel? Current => Sender<WKSpringPanel>.Current;

    /// <summary>Where the panel's object goes within its parent.</summary>
    public Vector3 Target;

    /// <summary>See <see cref="WKSpringPosition.Strength"/>.</summary>
    public float Strength = 10f;

    /// <summary>A number that tells this way from others.</summary>
    public int Id;

    public UIEvent Finished = new();

    /// <summary>Called with <see cref="Id"/> and the place that was reached. There is one handler.</summary>
    public Action<int, Vector3>? FinishedWith { get; set; }

    /// <summary>Sends the contents of a panel on their way.</summary>
    public static WKSpringPanel Begin(GameObject panel, Vector3 target, float strength, int id = 0)
    {
        WKSpringPanel spring = panel.GetOrAddComponent<WKSpringPanel>();
        (spring.Target, spring.Strength, spring.Id, spring.Enabled) = (target, strength, id, true);
        return spring;
    }

    public override void OnFrame()
    {
        GetComponent<WKPanel>()!.Scroll(WKSpringPosition.Step(Target - Transform.LocalPosition, Strength, out bool isThere));
        if (!isThere)
            return;
        Enabled = false;
        (int id, Vector3 position) = (Id, Target); // a handler may send the panel on at once
        Sender<WKSpringPanel>.Raise(this, Finished.Invoke);
        Sender<WKSpringPanel>.Raise(this, () => FinishedWith?.Invoke(id, position));
    }
}
