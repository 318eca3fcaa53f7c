using Engine.Rendering.Materials;

namespace Engine.Rendering.Views;

/// <summary>A pass that changes each pixel of a picture by itself.</summary>
internal readonly record struct EffectStep(Material Material, int Pass)
{
    /// <summary>Whether it can be laid over a picture without reading that.</summary>
    public bool IsBlended => Material.Shader.Passes[Pass].State.TargetBlend.Number != (int)BlendFactor.Zero;
}
