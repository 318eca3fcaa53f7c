namespace Packer.Characters;

/// <summary>The eyes that people may have; each kind is a sheet of its own.</summary>
internal enum FaceKind
{
    /// <summary>Large and open.</summary>
    Bright,

    /// <summary>Level brows and lowered lids.</summary>
    Calm,

    /// <summary>Long lashes and fine brows.</summary>
    Gentle,

    /// <summary>Small eyes among wrinkles, below white brows.</summary>
    Old,
}
