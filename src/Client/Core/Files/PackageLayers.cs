namespace Client.Core.Files;

/// <summary>The layers of the resource packages: a file is taken from the first that has it.</summary>
internal static class PackageLayers
{
    public const int Downloaded = 0;
    public const int Preview = 1;
    public const int Assets = 2;

    /// <summary>For the reviewers of a store.</summary>
    public const int Review = 3;

    /// <summary>What came with the program.</summary>
    public const int Shipped = 4;
    public const int Writable = 5;
}
