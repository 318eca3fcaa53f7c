namespace Client.Skills.Ranges;

/// <summary>The shapes that a <see cref="SectorArea"/> can have.</summary>
public enum MeshAreaKind
{
    Sector,
    Rectangle,
}
