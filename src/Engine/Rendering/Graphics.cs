namespace Engine.Rendering;

/// <summary>The way to the graphics device.</summary>
public static class Graphics
{
    /// <summary>Draws everything. The program sets it once it has a window; until then nothing is drawn.</summary>
    public static IGraphicsDevice Device { get; set; } = new NullDevice();
}
