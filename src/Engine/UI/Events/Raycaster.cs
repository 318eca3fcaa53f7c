using Engine.Rendering.Views;

namespace Engine.UI.Events;

/// <summary>Finds out what lies under a point of the screen.</summary>
[ForScripts]
public abstract class Raycaster : ScriptComponent, IListed<Raycaster>
{
    /// <summary>The camera whose picture it looks into; none for a canvas on top of everything.</summary>
    public abstract Camera? EventCamera { get; }

    /// <summary>Adds everything that a pointer hits.</summary>
    [NotForScripts]
    public abstract void Raycast(PointerEventData data, List<RaycastResult> results);
}
