namespace Engine.Rendering.Materials;

/// <summary>One way a shader draws a mesh; a shader's passes run one after the other.</summary>
/// <param name="name">What "#pragma pass" calls it.</param>
/// <param name="keyword">The word that must be on for the pass to be drawn; empty: always.</param>
/// <param name="state">How its pixels are put into the picture.</param>
internal sealed class ShaderPass(string name, string keyword, string source, PassState state)
{
    /// <summary>What the graphics device made of this pass, by keyword bits.</summary>
    public readonly Dictionary<ulong, IDisposable?> Programs = [];

    public string Keyword => keyword;

    /// <summary>Fills the shadow map and the depth texture, and is no part of the picture itself.</summary>
    public bool IsDepthOnly => name == "Depth";

    /// <summary>GLSL for both stages; they are told apart by the macros VERTEX and FRAGMENT.</summary>
    public string Source => source;

    public PassState State => state;
}
