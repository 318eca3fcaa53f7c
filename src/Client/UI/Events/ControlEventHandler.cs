namespace Client.UI.Events;

/// <summary>Hears that something happened to a control.</summary>
public delegate void ControlEventHandler(GameObject control);
