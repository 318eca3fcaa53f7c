namespace Engine.Device;

/// <summary>What the game takes its machine for, with the numbers that scripts see.</summary>
public enum PlatformKind
{
    MacEditor = 0,
    MacPlayer = 1,

    /// <summary>The kind of every desktop computer: the scripts tell no others apart.</summary>
    WindowsPlayer = 2,

    WindowsEditor = 7,
    IPhone = 8,
    Android = 11,
}
