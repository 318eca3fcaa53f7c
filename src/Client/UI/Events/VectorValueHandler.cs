namespace Client.UI.Events;

/// <summary>Hears how far a scroll view has scrolled, from (0, 0) at the lower left to (1, 1).</summary>
public delegate void VectorValueHandler(GameObject control, Vector2 position);
