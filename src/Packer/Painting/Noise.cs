using System.Numerics;

namespace Packer.Painting;

/// <summary>Smooth randomness that is the same in every run.</summary>
internal static class Noise
{
    /// <summary>A random number from 0 to 1 for a place of a grid.</summary>
    public static float At(int x, int y, int seed = 0)
    {
        uint hash = (uint)x * 374761393u + (uint)y * 668265263u + (uint)seed * 2246822519u;
        hash = (hash ^ hash >> 13) * 1274126177u;
        return ((hash ^ hash >> 16) & 0xFFFFFF) / (float)0x1000000;
    }

    /// <summary>From -1 to 1, changing over a distance of about 1.</summary>
    public static float Smooth(Vector2 point, int seed = 0)
    {
        int x = (int)MathF.Floor(point.X), y = (int)MathF.Floor(point.Y);
        float u = Ease(point.X - x), v = Ease(point.Y - y);
        float top = float.Lerp(At(x, y, seed), At(x + 1, y, seed), u);
        float bottom = float.Lerp(At(x, y + 1, seed), At(x + 1, y + 1, seed), u);
        return float.Lerp(top, bottom, v) * 2f - 1f;
    }

    /// <summary>Smooth noise with finer and weaker noise upon it.</summary>
    public static float Layered(Vector2 point, int layers = 4, int seed = 0)
    {
        float sum = 0f, strength = 0.5f;
        for (int i = 0; i < layers; i++, point *= 2f, strength *= 0.5f)
            sum += Smooth(point, seed + i) * strength;
        return sum;
    }

    private static float Ease(float fraction) => fraction * fraction * (3f - 2f * fraction);
}
