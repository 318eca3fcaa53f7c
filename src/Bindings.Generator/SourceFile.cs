namespace Bindings.Generator;

/// <summary>A generated file. Equal ones aren't compiled again.</summary>
internal sealed record SourceFile(string Name, string Text);
