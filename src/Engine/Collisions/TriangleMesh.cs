/*
 * Keeps a fixed set of triangles in a tree of boxes, so that rays and box queries pass over whole
 * groups that they miss. The constructor copies the input, lets Build arrange a list of triangle
 * numbers by their centers, and then writes the corners in that order, which makes a leaf a plain
 * range of triangles. Cast and Collect walk the tree with a stack of their own. The numbers they
 * hand out follow the tree, not the input, and are meant for TriangleAt and TextureCoordinateAt.
 */
namespace Engine.Collisions;

/// <summary>Any triangles in a static bounding volume hierarchy (BVH).</summary>
public sealed class TriangleMesh : Surface
{
    private const int MostInLeaf = 4;

    private readonly Vector3[] _vertices;
    private readonly Vector2[]? _textureCoordinates;
    private readonly int[] _corners; // three a triangle, in the order of the tree
    private readonly List<Node> _nodes = [];

    /// <param name="indices">Three points a triangle, clockwise as seen from the front.</param>
    /// <param name="textureCoordinates">One for each point, or none.</param>
    public TriangleMesh(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<int> indices, ReadOnlySpan<Vector2> textureCoordinates = default)
    {
        _vertices = vertices.ToArray();
        // A count that doesn't match the points drops the coordinates, and TextureCoordinateAt
        // then gives zero.
        _textureCoordinates = textureCoordinates.Length == vertices.Length ? textureCoordinates.ToArray() : null;
        int count = indices.Length / 3;
        int[] order = new int[count];
        Vector3[] centers = new Vector3[count];
        for (int i = 0; i < count; i++)
        {
            order[i] = i;
            centers[i] = (_vertices[indices[3 * i]] + _vertices[indices[3 * i + 1]] + _vertices[indices[3 * i + 2]]) / 3f;
        }
        // Build reads triangles through TriangleAt, so the corners must first be here in the order
        // of the input; the order of the tree comes afterwards. Leftover indices are dropped: 8
        // make 2 triangles.
        _corners = indices[..(3 * count)].ToArray();
        if (count == 0)
            return;
        _nodes.Add(default);
        Build(0, order, centers, 0, count);
        for (int i = 0; i < count; i++)
            indices.Slice(3 * order[i], 3).CopyTo(_corners.AsSpan(3 * i));
        _nodes.TrimExcess();
    }

    public override Bounds Bounds => _nodes.Count == 0 ? default : Bounds.FromMinMax(_nodes[0].Min, _nodes[0].Max);

    internal ReadOnlySpan<Vector3> Vertices => _vertices;

    internal override Triangle TriangleAt(int index)
        => new(_vertices[_corners[3 * index]], _vertices[_corners[3 * index + 1]], _vertices[_corners[3 * index + 2]]);

    internal override Vector2 TextureCoordinateAt(int index, Vector2 weights)
        => _textureCoordinates is not { } points
            ? default
            : points[_corners[3 * index]] * (1f - weights.X - weights.Y)
                + points[_corners[3 * index + 1]] * weights.X + points[_corners[3 * index + 2]] * weights.Y;

    internal override bool Cast(Vector3 origin, Vector3 direction, ref float length, out int triangle, out Vector2 weights)
    {
        triangle = -1;
        weights = default;
        if (_nodes.Count == 0)
            return false;
        BoxTest ray = new(origin, RayMath.Inverse(direction));
        ReadOnlySpan<Node> nodes = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_nodes);
        // A branch takes one entry off and puts two on, so the stack grows by one a level, and its
        // size limits how deep the tree may be.
        Span<int> stack = stackalloc int[128];
        int depth = 0;
        stack[depth++] = 0;
        while (depth > 0)
        {
            ref readonly Node node = ref nodes[stack[--depth]];
            if (!ray.Meets(node.Min, node.Max, length, out _))
                continue;
            if (node.Count == 0)
            {
                // The child on the side that the ray comes from is looked at first.
                bool firstIsNear = Component(direction, node.Axis) >= 0f;
                // The last one put on is the first taken off, so the near child goes on last. The
                // first child holds the lower centers along the axis and is the near one for a ray
                // that runs upwards.
                stack[depth++] = firstIsNear ? node.First + 1 : node.First;
                stack[depth++] = firstIsNear ? node.First : node.First + 1;
                continue;
            }
            for (int i = node.First; i < node.First + node.Count; i++)
            {
                Triangle candidate = TriangleAt(i);
                if (!RayMath.HitsTriangle(origin, direction, candidate, out float distance, out Vector2 shares) || distance > length)
                    continue;
                // The shorter length rules out later boxes and triangles beyond this hit. Without
                // a hit it stays as it was.
                length = distance;
                triangle = i;
                weights = shares;
            }
        }
        return triangle >= 0;
    }

    internal override void Collect(Vector3 min, Vector3 max, List<int> triangles)
    {
        if (_nodes.Count == 0)
            return;
        Span<int> stack = stackalloc int[128];
        int depth = 0;
        stack[depth++] = 0;
        while (depth > 0)
        {
            Node node = _nodes[stack[--depth]];
            if (!RayMath.BoxesTouch(node.Min, node.Max, min, max))
                continue;
            if (node.Count == 0)
            {
                stack[depth++] = node.First;
                stack[depth++] = node.First + 1;
                continue;
            }
            // The list isn't cleared, and the triangles of a touched leaf go in untested. None
            // comes twice, since each lies in one leaf.
            for (int i = node.First; i < node.First + node.Count; i++)
                triangles.Add(i);
        }
    }

    private void Build(int index, int[] order, Vector3[] centers, int start, int end)
    {
        // Two boxes are measured: one around the corners, which the node keeps, and one around the
        // centers, which decides the split.
        Vector3 min = new(float.MaxValue), max = new(float.MinValue), lowest = min, highest = max;
        for (int i = start; i < end; i++)
        {
            Triangle triangle = TriangleAt(order[i]);
            min = Vector3.Min(min, Vector3.Min(triangle.A, Vector3.Min(triangle.B, triangle.C)));
            max = Vector3.Max(max, Vector3.Max(triangle.A, Vector3.Max(triangle.B, triangle.C)));
            lowest = Vector3.Min(lowest, centers[order[i]]);
            highest = Vector3.Max(highest, centers[order[i]]);
        }
        Vector3 size = highest - lowest;
        int axis = size.X >= size.Y ? size.X >= size.Z ? 0 : 2 : size.Y >= size.Z ? 1 : 2;
        if (end - start <= MostInLeaf)
        {
            _nodes[index] = new(min, start, max, end - start, axis);
            return;
        }

        // The border is the middle of the centers' box: for centers at 0, 1, 2, 3 and 10 it is 5,
        // so four go left and one right.
        int middle = Partition(order, centers, start, end, axis, Component(lowest + highest, axis) / 2f);
        if (Math.Min(middle - start, end - middle) <= (end - start) / 16) // lopsided, or all in one place: the tree would get too deep
        {
            // If all centers are equal, none lies below the border and one side stays empty;
            // halving the sorted range splits it all the same. Of 40 triangles, 2 or fewer on a
            // side lead here and become 20 and 20.
            order.AsSpan(start, end - start).Sort((a, b) => Component(centers[a], axis).CompareTo(Component(centers[b], axis)));
            middle = (start + end) / 2;
        }
        // Both places are taken before either child is built, since building the first adds nodes
        // of its own, and a branch stores only the first child's place.
        int children = _nodes.Count;
        _nodes.Add(default);
        _nodes.Add(default);
        _nodes[index] = new(min, children, max, 0, axis);
        Build(children, order, centers, start, middle);
        Build(children + 1, order, centers, middle, end);
    }

    private static int Partition(int[] order, Vector3[] centers, int start, int end, int axis, float border)
    {
        // What lies before middle is below the border, and what lies from there up to i isn't;
        // each swap keeps it so.
        int middle = start;
        for (int i = start; i < end; i++)
        {
            if (Component(centers[order[i]], axis) < border)
            {
                (order[i], order[middle]) = (order[middle], order[i]);
                middle++;
            }
        }
        return middle;
    }

    private static float Component(Vector3 value, int axis) => axis == 0 ? value.X : axis == 1 ? value.Y : value.Z;

    /// <param name="Min">The low corner of the box.</param>
    /// <param name="First">Of a leaf the first triangle, else the first of the two children.</param>
    /// <param name="Max">The high corner.</param>
    /// <param name="Count">The triangles of a leaf; 0 for a branch.</param>
    /// <param name="Axis">The axis along which the children lie side by side.</param>
    private readonly record struct Node(Vector3 Min, int First, Vector3 Max, int Count, int Axis);
}
