namespace Engine.UI.Controls;

/// <summary>Shows pages that lie side by side, one at a time.</summary>
[ForScripts]
public sealed class HorizontalScrollSnap() : ScrollSnap(axis: 0);
