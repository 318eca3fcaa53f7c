namespace Client.Res.Bundles;

/// <summary>A bundle that another one needs.</summary>
/// <param name="propertyName">For a material: the property that takes the dependency's texture; empty for anything else.</param>
/// <param name="path">The bundle's normalised resource path.</param>
public readonly record struct DependencyEntry(string propertyName, string path);
