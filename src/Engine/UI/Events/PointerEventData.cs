using Engine.Rendering.Views;

namespace Engine.UI.Events;

/// <summary>What a pointer does. The same object accompanies one pointer for as long as it exists.</summary>
[ForScripts]
public class PointerEventData(EventSystem? eventSystem) : BaseEventData(eventSystem)
{
    /// <summary>-1, -2 and -3 for the left, right and middle mouse button, else the number of the finger.</summary>
    public int PointerId { get; set; } = -1;

    public PointerButton Button { get; set; }

    /// <summary>In pixels from the lower left corner of the screen.</summary>
    public Vector2 Position { get; set; }

    /// <summary>The movement since the previous event, in pixels.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 PressPosition { get; set; }

    /// <summary>How far the wheel scrolls, in units of a canvas; up is positive.</summary>
    public Vector2 ScrollDelta { get; set; }

    /// <summary>What lies under the pointer now.</summary>
    public RaycastResult CurrentRaycast { get; set; }

    /// <summary>What lay under the pointer when it went down.</summary>
    public RaycastResult PressRaycast { get; set; }

    /// <summary>The camera that shows what was pressed; none for an overlay.</summary>
    public Camera? PressCamera => PressRaycast.Raycaster.Exists() ? PressRaycast.Raycaster.EventCamera : null;

    /// <summary>The object under the pointer.</summary>
    public GameObject? PointerEnter { get; set; }

    /// <summary>The object that took the press.</summary>
    public GameObject? PointerPress { get; set; }

    /// <summary>The object that is dragged, or would be.</summary>
    public GameObject? PointerDrag { get; set; }

    public bool IsDragging { get; set; }

    /// <summary>Whether a drag begins only after some pixels of movement.</summary>
    public bool UseDragThreshold { get; set; } = true;

    /// <summary>Cleared when a press became a drag, so that letting go is no click.</summary>
    public bool IsEligibleForClick { get; set; }

    /// <summary>How many clicks have followed each other quickly on the same object.</summary>
    public int ClickCount { get; set; }

    /// <summary>When the last press happened, in seconds of <see cref="Clock.UnscaledTime"/>.</summary>
    public float ClickTime { get; set; }

    /// <summary>The objects the pointer is inside of, innermost first.</summary>
    public List<GameObject> Hovered { get; } = [];

    /// <summary>The object of the press before this one, for counting clicks.</summary>
    internal GameObject? LastPress { get; set; }

    public bool IsPointerMoving => Delta != Vector2.Zero;
}
