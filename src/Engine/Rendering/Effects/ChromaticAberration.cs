using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Engine.Rendering.Effects;

/// <summary>Lets red and blue drift apart towards the edges of the picture, as a cheap lens does.</summary>
[ForScripts]
public sealed class ChromaticAberration() : ImageEffect("Effects/ChromaticAberration")
{
    private static readonly int AmountId = Shader.PropertyToId("_Amount");

    /// <summary>How far each of them goes at the edge, as a part of the picture's size.</summary>
    public float Amount = 0.01f;

    public override bool HasImageEffect => Amount != 0f;

    public override void OnImageEffect(RenderTexture source, RenderTexture target)
    {
        if (Material is not { } material)
            return;
        material.SetFloat(AmountId, Amount);
        Graphics.Copy(source, target, material);
    }
}
