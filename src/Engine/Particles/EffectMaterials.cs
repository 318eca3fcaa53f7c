using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Engine.Particles;

/// <summary>What effects look like that bring no material: a soft round dot for particles, plain colour for lines.</summary>
internal sealed class EffectMaterials : WorldSystem
{
    private const int DotSize = 32;

    public Material Dot => field.Exists() ? field : field = MakeDot();

    public Material Plain => field.Exists() ? field : field = new(Shader.FindOrError("Particles/AlphaBlended"));

    private static Material MakeDot()
    {
        var pixels = new Color32[DotSize * DotSize];
        for (int i = 0; i < pixels.Length; i++)
        {
            Vector2 offset = new Vector2(i % DotSize + 0.5f, i / DotSize + 0.5f) / DotSize * 2f - Vector2.One;
            pixels[i] = new(255, 255, 255, (byte)(Scalar.SmoothStep(1f - offset.Length()) * 255f));
        }
        Texture2D texture = new(DotSize, DotSize, mipmaps: false) { Name = "dot" }; // smooth enough to be shown smaller
        texture.SetPixels(pixels);
        texture.Apply(giveUpPixels: true);
        return new(Shader.FindOrError("Particles/AlphaBlended")) { MainTexture = texture };
    }
}
