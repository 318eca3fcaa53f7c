namespace Engine.UI.Surfaces;

/// <summary>Where a part lies in a merged mesh. It may have more room than it needs, so that it can grow.</summary>
internal readonly record struct MeshRange(int FirstVertex, int VertexRoom, int FirstIndex, int IndexRoom);
