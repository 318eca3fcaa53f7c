using Engine.Rendering.Textures;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>What a draw goes into, as far as drivers compile shaders for it.</summary>
/// <param name="Color">0: depth alone.</param>
/// <param name="Depth">0: none.</param>
internal readonly record struct GlTargetKind(InternalFormat Color, InternalFormat Depth, int Samples)
{
    public static readonly GlTargetKind Screen = new(Color: 0, Depth: 0, Samples: 0);

    public static GlTargetKind Of(RenderTexture? texture) => texture switch
    {
        null => Screen,
        { Format: RenderTextureFormat.Depth } => new(Color: 0, GlTarget.StoreOf(texture), Samples: 1),
        _ => new(GlTarget.StoreOf(texture), texture.DepthBits > 0 ? InternalFormat.Depth24Stencil8 : 0, texture.Samples),
    };
}
