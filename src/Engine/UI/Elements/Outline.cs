namespace Engine.UI.Elements;

/// <summary>Draws four displaced copies in one colour behind the graphic, one towards each corner.</summary>
[ForScripts]
public class Outline : Shadow
{
    private protected override void AddCopies(List<UIVertex> vertices)
    {
        int count = vertices.Count, start = 0;
        for (int corner = 0; corner < 4; corner++, start += count)
        {
            float x = corner < 2 ? EffectDistance.X : -EffectDistance.X;
            float y = corner % 2 == 0 ? EffectDistance.Y : -EffectDistance.Y;
            ApplyShadow(vertices, EffectColor, start, start + count, x, y);
        }
    }
}
