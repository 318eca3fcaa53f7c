namespace Engine.Rendering.Materials;

/// <summary>One way a shader draws a mesh; a shader's passes run one after the other.</summary>
/// <param name="Name">What "#pragma pass" calls it.</param>
/// <param name="Keyword">The word that must be on for the pass to be drawn; empty: always.</param>
/// <param name="Source">GLSL for both stages; they are told apart by the macros VERTEX and FRAGMENT.</param>
/// <param name="State">How its pixels are put into the picture.</param>
internal sealed record ShaderPass(string Name, string Keyword, string Source, PassState State)
{
    /// <summary>What the graphics device made of this pass, by keyword bits.</summary>
    public readonly Dictionary<ulong, IDisposable?> Programs = [];

    /// <summary>Fills the shadow map and the depth texture, and is no part of the picture itself.</summary>
    public bool IsDepthOnly => Name == "Depth";
}
