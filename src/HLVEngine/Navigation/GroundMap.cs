using System.Numerics;

namespace HLVEngine.Navigation;

/// <summary>The walkable ground of a map, as it is packed.</summary>
/// <remarks>The middle of a body can be anywhere on it: the ground keeps a body's radius away from whatever is in the way.</remarks>
/// <param name="Points">The corners of the triangles.</param>
/// <param name="Triangles">Three points each, turning from x towards z. Triangles that lie side by side share two points.</param>
/// <param name="BodyRadius">Of those who walk here.</param>
/// <param name="BodyHeight">Room that they need above the ground.</param>
/// <param name="Cells">The same ground in cells, without the distance to the borders.</param>
public sealed record GroundMap(Vector3[] Points, int[] Triangles, float BodyRadius, float BodyHeight, WalkBitmap Cells);
