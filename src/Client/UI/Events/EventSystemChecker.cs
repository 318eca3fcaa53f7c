using Engine.UI.Events;

namespace Client.UI.Events;

/// <summary>Makes sure that its scene has an event system.</summary>
public sealed class EventSystemChecker : ScriptComponent
{
    /// <summary>Makes an event system if the scene has none.</summary>
    public static void Check()
    {
        if (GameObject.FindAny<EventSystem>() is not null)
            return;
        GameObject made = new("EventSystem", typeof(EventSystem));
        made.AddComponent<StandaloneInputModule>().ForceActive = true;
    }

    /// <remarks>Not when it is created: the rest of the scene may still be on its way then.</remarks>
    public override void OnStart() => Check();
}
