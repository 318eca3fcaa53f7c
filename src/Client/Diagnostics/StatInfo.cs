namespace Client.Diagnostics;

/// <summary>A text that the scripts show on the statistics overlay.</summary>
/// <param name="rect">In pixels from the upper left corner.</param>
/// <param name="text">What it says.</param>
public readonly record struct StatInfo(Rect rect, string text);
