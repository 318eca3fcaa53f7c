using Engine.Maths;

namespace Packer.Characters;

/// <summary>What tells one person from another.</summary>
internal sealed record Look
{
    public Color Skin { get; init; } = Color.Lerp(Palette.Dawn, Palette.Blossom, 0.3f);

    public Color Hair { get; init; } = Palette.Ink;

    public Color Tunic { get; init; } = Palette.Sea;

    public Color Trim { get; init; } = Palette.Paper;

    public Color Sash { get; init; } = Palette.Gold;

    public Color Trousers { get; init; } = Palette.Night;

    public Color Boots { get; init; } = Palette.DarkWood;

    /// <summary>None: no scarf.</summary>
    public Color? Scarf { get; init; }

    /// <summary>A wide hat of straw in place of the tied-up hair.</summary>
    public bool HasHat { get; init; }

    /// <summary>Can be thrown to the ground and lie there like a real body.</summary>
    public bool CanFall { get; init; }
}
