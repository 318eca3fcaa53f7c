using Engine.Scene.Saving;
using Engine.UI.Elements;

namespace Client.UI.Texts.Effects;

/// <summary>An outline of copies that stand on rings, the outermost at the whole distance.</summary>
[ForScripts]
public sealed class CircleOutline : ModifiedShadow
{
    /// <summary>Copies of one ring, and rings. Nobody sees more, and each costs the memory of the whole text.</summary>
    private const int Most = 32;

    [Saved] private int m_circleCount = 2;
    [Saved] private int m_firstSample = 4;
    [Saved] private int m_sampleIncrement = 2;

    /// <summary>How many rings there are.</summary>
    public int circleCount { get => m_circleCount; set => Set(ref m_circleCount, Math.Clamp(value, 1, Most)); }

    /// <summary>How many copies stand on the innermost ring.</summary>
    public int firstSample { get => m_firstSample; set => Set(ref m_firstSample, Math.Clamp(value, 2, Most)); }

    /// <summary>How many more copies each further ring has.</summary>
    public int sampleIncrement { get => m_sampleIncrement; set => Set(ref m_sampleIncrement, Math.Clamp(value, 1, Most)); }

    public override void ModifyVertices(List<UIVertex> vertices)
    {
        if (!IsActive)
            return;
        int count = vertices.Count, start = 0;
        for (int ring = 1; ring <= m_circleCount; ring++)
        {
            int samples = m_firstSample + (ring - 1) * m_sampleIncrement;
            Vector2 radii = EffectDistance * ring / m_circleCount;
            for (int i = 0; i < samples; i++, start += count)
            {
                float angle = MathF.Tau / samples * (i + ring % 2 * 0.5f); // rings stand between each other's copies
                ApplyShadow(vertices, EffectColor, start, start + count, radii.X * MathF.Cos(angle), radii.Y * MathF.Sin(angle));
            }
        }
    }
}
