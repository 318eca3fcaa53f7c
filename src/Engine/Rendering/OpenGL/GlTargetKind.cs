using Engine.Rendering.Textures;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>What a draw goes into, as far as drivers compile shaders for it.</summary>
/// <param name="Color">0: depth alone.</param>
internal readonly record struct GlTargetKind(InternalFormat Color, bool HasDepth, int Samples)
{
    public static readonly GlTargetKind Screen = new(0, HasDepth: false, Samples: 0);

    public static GlTargetKind Of(RenderTexture? texture) => texture switch
    {
        null => Screen,
        { Format: RenderTextureFormat.Depth } => new(0, HasDepth: true, Samples: 1),
        _ => new(GlTarget.StoreOf(texture.Format), texture.DepthBits > 0, texture.Samples),
    };
}
