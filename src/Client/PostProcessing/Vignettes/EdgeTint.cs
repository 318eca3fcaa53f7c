using Engine.Rendering.Materials;

namespace Client.PostProcessing.Vignettes;

/// <summary>The shader of all vignettes: it tints the edges of a picture.</summary>
internal static class EdgeTint
{
    public const string Shader = "Lumivale/Fast Vignette";

    /// <returns>The pass to draw.</returns>
    public static int Prepare(Material material, Color color, Vector2 center, float sharpness, float darkness, int shape)
    {
        material.Color = color;
        material.SetVector("_Params", new(center.X, center.Y, sharpness, darkness));
        return Math.Clamp(shape, 0, material.PassCount - 1);
    }
}
