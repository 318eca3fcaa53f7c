namespace Engine.UI.Events;

public class EventSystem : ScriptComponent
{
    internal static List<Raycaster> Raycasters { get; } = [];
    public GameObject? SelectedObject => null;
}
