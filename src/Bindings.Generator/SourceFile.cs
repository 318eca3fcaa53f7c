namespace Bindings.Generator;

/// <summary>A generated file. Equal ones aren't compiled again.</summary>
internal readonly struct SourceFile(string name, string text) : IEquatable<SourceFile>
{
    public string Name { get; } = name;

    public string Text { get; } = text;

    public bool Equals(SourceFile other) => Name == other.Name && Text == other.Text;

    public override bool Equals(object other) => other is SourceFile file && Equals(file);

    public override int GetHashCode() => Name.GetHashCode();
}
