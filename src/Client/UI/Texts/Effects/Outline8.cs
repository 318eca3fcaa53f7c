/*
 * Surrounds a text with shifted copies of its vertices, calling ApplyShadow once for each outer
 * cell of a 3 by 3 grid.
 */
using Engine.UI.Elements;

namespace Client.UI.Texts.Effects;

/// <summary>An outline of eight copies, one towards each side and each corner.</summary>
public sealed class Outline8 : ModifiedShadow
{
    public override void ModifyVertices(List<UIVertex> vertices)
    {
        if (!IsActive)
            return;
        int count = vertices.Count, start = 0;
        vertices.EnsureCapacity(Math.Min(count * 9, UIMesh.MostVertices));
        for (int x = -1; x <= 1; x++)
        {
            for (int y = -1; y <= 1; y++)
            {
                if (x == 0 && y == 0)
                    continue;
                ApplyShadow(vertices, EffectColor, start, start + count, x * EffectDistance.X, y * EffectDistance.Y);
                // Moves on to the next count vertices: for 4 the ranges are 0 to 4, 4 to 8, up to
                // 28 to 32.
                start += count;
            }
        }
    }
}
