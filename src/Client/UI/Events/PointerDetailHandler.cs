namespace Client.UI.Events;

/// <summary>Hears what a pointer does to a control.</summary>
/// <param name="control">The object of the control.</param>
/// <param name="movement">Since the pointer's previous event, in pixels.</param>
/// <param name="position">In pixels from the lower left corner of the screen.</param>
public delegate void PointerDetailHandler(GameObject control, Vector2 movement, Vector2 position);
