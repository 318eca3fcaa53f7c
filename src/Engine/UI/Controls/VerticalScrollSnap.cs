namespace Engine.UI.Controls;

/// <summary>Shows pages that lie one above the other, one at a time.</summary>
[ForScripts]
public sealed class VerticalScrollSnap() : ScrollSnap(axis: 1);
