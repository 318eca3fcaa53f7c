namespace Packer.Characters;

/// <summary>How people wear their hair.</summary>
internal enum HairKind
{
    /// <summary>Tied up at the back.</summary>
    Tail,

    /// <summary>A knot on each side.</summary>
    Buns,

    /// <summary>Falls over the back.</summary>
    Long,

    /// <summary>Cut short.</summary>
    Short,
}
