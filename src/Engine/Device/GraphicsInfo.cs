namespace Engine.Device;

/// <summary>What the graphics device says about itself.</summary>
/// <param name="Name">The name of the card or of the software renderer.</param>
/// <param name="Vendor">Who made it.</param>
/// <param name="MemoryInMegabytes">0 when it doesn't tell.</param>
/// <param name="ShaderLevel">The shader language's version times ten, such as 33.</param>
[ForScripts]
public sealed record GraphicsInfo(string Name, string Vendor, int MemoryInMegabytes, int ShaderLevel)
{
    public static readonly GraphicsInfo None = new("none", "none", 0, 0);
}
