using Engine.UI.Events;

namespace Client.UI.Events;

/// <summary>Tells code what pointers do to an object, whatever the state of its control.</summary>
public sealed class EventTriggerListener : ScriptComponent, IPointerClick, IPointerDown, IPointerEnter, IPointerExit, IPointerUp
{
    public event Action<GameObject, PointerEventData>? OnClick;

    public event Action<GameObject, PointerEventData>? OnDown;

    public event Action<GameObject, PointerEventData>? OnEnter;

    public event Action<GameObject, PointerEventData>? OnExit;

    public event Action<GameObject, PointerEventData>? OnUp;

    /// <summary>The listener of an object, which gets one if it has none.</summary>
    public static EventTriggerListener Get(GameObject target) => target.GetOrAddComponent<EventTriggerListener>();

    public void OnPointerClick(PointerEventData data) => OnClick?.Invoke(GameObject, data);

    public void OnPointerDown(PointerEventData data) => OnDown?.Invoke(GameObject, data);

    public void OnPointerEnter(PointerEventData data) => OnEnter?.Invoke(GameObject, data);

    public void OnPointerExit(PointerEventData data) => OnExit?.Invoke(GameObject, data);

    public void OnPointerUp(PointerEventData data) => OnUp?.Invoke(GameObject, data);
}
