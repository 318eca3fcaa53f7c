namespace Client.UI.Hud;

/// <summary>Hears where a text was when it ended.</summary>
public delegate void HUDTextFinishCallback(Vector3 localPosition);
