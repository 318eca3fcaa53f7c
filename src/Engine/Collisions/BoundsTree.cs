using System.Runtime.CompilerServices;

namespace Engine.Collisions;

/// <summary>A dynamic AABB tree: finds what lies in a box or along a ray without looking at everything.</summary>
/// <remarks>Boxes are stored with a margin, so that something that trembles in its place doesn't move in the tree.</remarks>
internal sealed class BoundsTree<T> where T : class
{
    private const int None = -1;
    private const float Slack = 0.1f;

    /// <summary>Levels by which the two sides of a node may differ.</summary>
    private const int LargestHeightDifference = 48;

    /// <summary>Enough for any tree that keeps to that.</summary>
    private const int StackSize = 512;

    private Node[] _nodes = new Node[64];
    private int _count, _root = None, _free = None;

    /// <summary>Gets one item whose box a ray meets; returns how much of the ray is still of interest.</summary>
    public interface IRayVisitor
    {
        float Visit(T item, float length);
    }

    public bool IsEmpty => _root == None;

    /// <summary>Adds an item and returns its handle.</summary>
    public int Add(T item, in Bounds bounds)
    {
        int leaf = Allocate();
        ref Node node = ref _nodes[leaf];
        node.Item = item;
        node.Min = bounds.Min - new Vector3(Slack);
        node.Max = bounds.Max + new Vector3(Slack);
        node.Height = 0;
        Insert(leaf);
        return leaf;
    }

    public void Remove(int leaf)
    {
        Detach(leaf);
        Free(leaf);
    }

    /// <summary>Tells that an item's box has changed.</summary>
    public void Move(int leaf, in Bounds bounds)
    {
        ref Node node = ref _nodes[leaf];
        Vector3 min = bounds.Min, max = bounds.Max;
        bool isInside = Vector3.Min(min, node.Min) == node.Min && Vector3.Max(max, node.Max) == node.Max;
        if (isInside && Vector3.Distance(node.Max - node.Min, max - min) < 8f * Slack)
            return;
        Detach(leaf);
        node.Min = min - new Vector3(Slack);
        node.Max = max + new Vector3(Slack);
        Insert(leaf);
    }

    /// <summary>Adds everything whose box touches the given one to a list.</summary>
    [SkipLocalsInit]
    public void Collect(Vector3 min, Vector3 max, List<T> results)
    {
        if (_root == None)
            return;
        Span<int> stack = stackalloc int[StackSize];
        int depth = 0;
        stack[depth++] = _root;
        while (depth > 0)
        {
            ref Node node = ref _nodes[stack[--depth]];
            if (!RayMath.BoxesTouch(node.Min, node.Max, min, max))
                continue;
            if (node.Height == 0)
                results.Add(node.Item!);
            else
            {
                stack[depth++] = node.Left;
                stack[depth++] = node.Right;
            }
        }
    }

    /// <summary>Shows a visitor what a ray meets, roughly nearest first.</summary>
    /// <param name="direction">Its direction, of length 1.</param>
    /// <param name="margin">Half the size of what travels along the ray.</param>
    /// <returns>How much of the ray is still of interest.</returns>
    [SkipLocalsInit]
    public float Cast<TVisitor>(Vector3 origin, Vector3 direction, float length, Vector3 margin, ref TVisitor visitor)
        where TVisitor : struct, IRayVisitor
    {
        if (_root == None)
            return length;
        BoxTest ray = new(origin, RayMath.Inverse(direction), margin);
        Node[] nodes = _nodes;
        Span<int> stack = stackalloc int[StackSize];
        Span<float> entries = stackalloc float[StackSize];
        int depth = 0;
        if (!ray.Meets(nodes[_root].Min, nodes[_root].Max, length, out entries[0]))
            return length;
        stack[depth++] = _root;
        while (depth > 0)
        {
            depth--;
            if (entries[depth] > length)
                continue;
            ref Node node = ref nodes[stack[depth]];
            if (node.Height == 0)
            {
                length = visitor.Visit(node.Item!, length);
                continue;
            }
            int near = node.Left, far = node.Right;
            bool meetsNear = ray.Meets(nodes[near].Min, nodes[near].Max, length, out float nearEntry);
            bool meetsFar = ray.Meets(nodes[far].Min, nodes[far].Max, length, out float farEntry);
            if (farEntry < nearEntry)
                (near, far, nearEntry, farEntry, meetsNear, meetsFar) = (far, near, farEntry, nearEntry, meetsFar, meetsNear);
            if (meetsFar)
            {
                entries[depth] = farEntry;
                stack[depth++] = far;
            }
            if (meetsNear)
            {
                entries[depth] = nearEntry;
                stack[depth++] = near;
            }
        }
        return length;
    }

    private int Allocate()
    {
        if (_free != None)
        {
            int reused = _free;
            _free = _nodes[reused].Parent;
            return reused;
        }
        if (_count == _nodes.Length)
            Array.Resize(ref _nodes, _count * 2);
        return _count++;
    }

    private void Free(int index)
    {
        _nodes[index] = new() { Parent = _free, Height = -1 };
        _free = index;
    }

    private void Insert(int leaf)
    {
        if (_root == None)
        {
            _root = leaf;
            _nodes[leaf].Parent = None;
            return;
        }

        int sibling = FindSibling(_nodes[leaf].Min, _nodes[leaf].Max);
        int parent = Allocate(), above = _nodes[sibling].Parent;
        _nodes[parent] = new() { Parent = above, Left = sibling, Right = leaf };
        _nodes[sibling].Parent = _nodes[leaf].Parent = parent;
        if (above == None)
            _root = parent;
        else
            ReplaceChild(above, sibling, parent);
        Refit(parent);
    }

    /// <summary>The best sibling for a new leaf: the node beside which the surface of all boxes grows the least.</summary>
    private int FindSibling(Vector3 min, Vector3 max)
    {
        float own = Area(min, max), grown = 0f; // by how much the boxes above have grown
        int index = _root;
        while (_nodes[index].Height > 0)
        {
            ref Node node = ref _nodes[index];
            float joined = Area(Vector3.Min(node.Min, min), Vector3.Max(node.Max, max));
            float here = joined + grown;
            grown += joined - Area(node.Min, node.Max);
            float left = LeastCost(node.Left, min, max, own), right = LeastCost(node.Right, min, max, own);
            if (here <= MathF.Min(left, right) + grown)
                break;
            index = left < right ? node.Left : node.Right;
        }
        return index;
    }

    /// <summary>The lower bound of the cost of a new leaf beside a node or below it.</summary>
    private float LeastCost(int index, Vector3 min, Vector3 max, float own)
    {
        ref Node node = ref _nodes[index];
        float joined = Area(Vector3.Min(node.Min, min), Vector3.Max(node.Max, max));
        return node.Height == 0 ? joined : joined - Area(node.Min, node.Max) + own;
    }

    private void Detach(int leaf)
    {
        int parent = _nodes[leaf].Parent;
        if (parent == None)
        {
            _root = None;
            return;
        }
        int above = _nodes[parent].Parent;
        int sibling = _nodes[parent].Left == leaf ? _nodes[parent].Right : _nodes[parent].Left;
        _nodes[sibling].Parent = above;
        if (above == None)
            _root = sibling;
        else
        {
            ReplaceChild(above, parent, sibling);
            Refit(above);
        }
        Free(parent);
    }

    private void ReplaceChild(int parent, int old, int replacement)
    {
        if (_nodes[parent].Left == old)
            _nodes[parent].Left = replacement;
        else
            _nodes[parent].Right = replacement;
    }

    /// <summary>Fits the boxes from a node on upwards, up to the first one that stays as it is.</summary>
    private void Refit(int index)
    {
        while (index != None)
        {
            ref Node node = ref _nodes[index];
            (Vector3 min, Vector3 max, int height) = (node.Min, node.Max, node.Height);
            if (Math.Abs(_nodes[node.Left].Height - _nodes[node.Right].Height) > LargestHeightDifference)
                index = Balance(index);
            else
                Tighten(index);
            Fit(index);
            node = ref _nodes[index];
            if (node.Min == min && node.Max == max && node.Height == height)
                return;
            index = node.Parent;
        }
    }

    /// <summary>Tree rotation: exchanges a child with a grandchild of the other side where that makes the boxes smaller.</summary>
    /// <remarks>So something large, such as the ground, stays at the top and doesn't enlarge the boxes of small things.</remarks>
    private void Tighten(int index)
    {
        ref Node node = ref _nodes[index];
        int left = node.Left, right = node.Right, child = None, grandchild = None;
        float gain = 0f;
        Consider(left, right, ref gain, ref child, ref grandchild);
        Consider(right, left, ref gain, ref child, ref grandchild);
        if (child == None)
            return;
        int side = _nodes[grandchild].Parent;
        ReplaceChild(index, child, grandchild);
        ReplaceChild(side, grandchild, child);
        _nodes[grandchild].Parent = index;
        _nodes[child].Parent = side;
        Fit(side);
    }

    /// <summary>Looks whether a child would do better in the place of one of its sibling's children.</summary>
    private void Consider(int child, int sibling, ref float gain, ref int bestChild, ref int bestGrandchild)
    {
        ref Node other = ref _nodes[sibling];
        if (other.Height == 0)
            return;
        float area = Area(other.Min, other.Max);
        ref Node moved = ref _nodes[child];
        for (int i = 0; i < 2; i++)
        {
            (int leaving, int staying) = i == 0 ? (other.Left, other.Right) : (other.Right, other.Left);
            ref Node kept = ref _nodes[staying];
            float saved = area - Area(Vector3.Min(kept.Min, moved.Min), Vector3.Max(kept.Max, moved.Max));
            if (saved <= gain)
                continue;
            gain = saved;
            bestChild = child;
            bestGrandchild = leaving;
        }
    }

    private void Fit(int index)
    {
        ref Node node = ref _nodes[index];
        ref Node left = ref _nodes[node.Left], right = ref _nodes[node.Right];
        node.Min = Vector3.Min(left.Min, right.Min);
        node.Max = Vector3.Max(left.Max, right.Max);
        node.Height = 1 + Math.Max(left.Height, right.Height);
    }

    /// <summary>AVL rotation: lifts the higher child, and returns it.</summary>
    private int Balance(int index)
    {
        ref Node node = ref _nodes[index];
        int difference = _nodes[node.Left].Height - _nodes[node.Right].Height;
        int risen = difference > 0 ? node.Left : node.Right;
        ref Node top = ref _nodes[risen];
        bool keepsLeft = _nodes[top.Left].Height > _nodes[top.Right].Height;
        int kept = keepsLeft ? top.Left : top.Right, passed = keepsLeft ? top.Right : top.Left;
        if (node.Parent == None)
            _root = risen;
        else
            ReplaceChild(node.Parent, index, risen);
        top.Parent = node.Parent;
        top.Left = kept;
        top.Right = index;
        node.Parent = risen;
        if (difference > 0)
            node.Left = passed;
        else
            node.Right = passed;
        _nodes[passed].Parent = index;
        Fit(index);
        return risen;
    }

    private static float Area(Vector3 min, Vector3 max)
    {
        Vector3 size = max - min;
        return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
    }

    /// <summary>A leaf (height 0) with its item, or a box around two nodes.</summary>
    private struct Node
    {
        public Vector3 Min;
        public int Left;
        public Vector3 Max;
        public int Right;
        public int Parent; // of a free node: the next free one
        public int Height;
        public T? Item;
    }
}
