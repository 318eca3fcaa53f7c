using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Fx.Surfaces;

/// <summary>Scrolls the texture coordinates of its object.</summary>
public sealed class UVAnim : ScriptComponent
{
    /// <summary>How much of the texture's width passes in a second.</summary>
    public float scrollSpeed_X = 0.5f;

    /// <summary>How much of the texture's height passes in a second.</summary>
    public float scrollSpeed_Y = 0.5f;

    private Material? _scrollMaterial;

    public override void OnStart() => _scrollMaterial = GetComponent<Renderer>()?.Material;

    /// <remarks>Begins anew after twice the picture, for those that are mirrored at each repetition.</remarks>
    public override void OnFrame()
        => _scrollMaterial.IfExists()?.MainTextureOffset = new((float)(Clock.ExactTime * scrollSpeed_X % 2), (float)(Clock.ExactTime * scrollSpeed_Y % 2));
}
