namespace Engine.UI.Elements;

/// <summary>A corner of what a graphic draws, in the graphic's own space.</summary>
[ForScripts]
public record struct UIVertex(Vector3 Position, Color32 Color, Vector2 TexCoord = default, Vector2 TexCoord2 = default);
