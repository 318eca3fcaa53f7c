namespace Engine.UI.Events;

/// <summary>Something that lies under a point of the screen.</summary>
[ForScripts]
public record struct RaycastResult
{
    /// <summary>None: nothing was hit.</summary>
    public GameObject? GameObject { get; set; }

    /// <summary>Who found it.</summary>
    public Raycaster? Raycaster { get; set; }

    /// <summary>Along the ray, in units of the world; 0 for an overlay.</summary>
    public float Distance { get; set; }

    /// <summary>The place in the drawing order of its canvas; later ones cover earlier ones.</summary>
    public int Depth { get; set; }

    public int SortingOrder { get; set; }
}
