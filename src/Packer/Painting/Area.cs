using System.Numerics;

namespace Packer.Painting;

/// <summary>A square part of a picture.</summary>
/// <param name="Center">In pixels.</param>
/// <param name="Radius">Half of its side.</param>
internal readonly record struct Area(Vector2 Center, float Radius)
{
    /// <summary>Its whole pixels inside a picture of some size.</summary>
    public (int Left, int Top, int Right, int Bottom) Within(int width, int height) => (
        Math.Clamp((int)(Center.X - Radius), 0, width), Math.Clamp((int)(Center.Y - Radius), 0, height),
        Math.Clamp((int)(Center.X + Radius) + 1, 0, width), Math.Clamp((int)(Center.Y + Radius) + 1, 0, height));
}
