using Engine.UI.Elements;

namespace Client.UI.Texts.Effects;

/// <summary>An outline of copies that stand on rings, the outermost at the whole distance.</summary>
[ForScripts]
public sealed class CircleOutline : ModifiedShadow
{
    [Saved] private int m_circleCount = 2;
    [Saved] private int m_firstSample = 4;
    [Saved] private int m_sampleIncrement = 2;

    /// <summary>How many rings there are.</summary>
    public int circleCount { get => m_circleCount; set => Set(ref m_circleCount, Math.Max(value, 1)); }

    /// <summary>How many copies stand on the innermost ring.</summary>
    public int firstSample { get => m_firstSample; set => Set(ref m_firstSample, Math.Max(value, 2)); }

    /// <summary>How many more copies each further ring has.</summary>
    public int sampleIncrement { get => m_sampleIncrement; set => Set(ref m_sampleIncrement, Math.Max(value, 1)); }

    public override void ModifyVertices(List<UIVertex> vertices)
    {
        int count = vertices.Count, start = 0;
        if (!IsActive || count == 0)
            return;
        for (int ring = 1; ring <= Math.Min(m_circleCount, UIMesh.MostVertices); ring++)
        {
            long samples = m_firstSample + (ring - 1L) * m_sampleIncrement;
            Vector2 radii = EffectDistance * ring / m_circleCount;
            for (int i = 0; i < samples; i++, start += count)
            {
                float angle = MathF.Tau / samples * (i + ring % 2 * 0.5f); // rings stand between each other's copies
                if (!ApplyShadow(vertices, EffectColor, start, start + count, radii.X * MathF.Cos(angle), radii.Y * MathF.Sin(angle)))
                    return;
            }
        }
    }
}
