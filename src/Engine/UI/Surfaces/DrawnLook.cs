using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Engine.UI.Surfaces;

/// <summary>What elements must have in common to be drawn together; the default value when there is nothing to see.</summary>
internal readonly record struct DrawnLook(Material? Material, Texture? Texture, Texture? AlphaTexture, int Layer = 0);
