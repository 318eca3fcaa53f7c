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

    public FaceKind Face { get; init; }

    public HairKind HairKind { get; init; }

    /// <summary>In the colour of the hair.</summary>
    public bool HasBeard { get; init; }

    /// <summary>A wide hat of straw; what hair it leaves shows below.</summary>
    public bool HasHat { get; init; }

    public bool HasSword { get; init; }

    /// <summary>1 is 1.6 metres.</summary>
    public float Height { get; init; } = 1f;

    /// <summary>Can be thrown to the ground and lie there like a real body.</summary>
    public bool CanFall { get; init; }
}
