using System.Numerics;
using Engine.Maths;
using Packer.Models;

namespace Packer.Painting;

/// <summary>The water around the island as its shader needs it: red where it is shallow, green near the beach.</summary>
internal static class ShoreMap
{
    /// <summary>Pixels, and twice as many as metres.</summary>
    private const int Size = Ground.Extent * 4;

    public static Picture Paint() => new Picture(Size, Size).Fill(point =>
    {
        Vector2 position = new Vector2(point.X, Size - point.Y) / 2f - new Vector2(Ground.Extent);
        float depth = MathF.Max(-Ground.HeightAt(position), 0f);
        return new(Scalar.Clamp01(1f - depth / 3.2f), Scalar.Clamp01(1f - depth / 1.3f), 0f);
    });
}
