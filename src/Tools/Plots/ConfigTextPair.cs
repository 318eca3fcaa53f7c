namespace Tools.Plots;

/// <summary>A cell of a sheet, under the name of its column.</summary>
public readonly record struct ConfigTextPair(string name, string value);
