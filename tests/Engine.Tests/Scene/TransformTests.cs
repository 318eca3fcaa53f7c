namespace Engine.Tests.Scene;

public sealed class TransformTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void NewParentKeepsThePlacementInTheWorldUnlessToldOtherwise()
    {
        Transform parent = new GameObject("parent").Transform, child = new GameObject("child").Transform;
        parent.Position = new(10f, 0f, 0f);
        parent.EulerAngles = new(0f, 90f, 0f);
        parent.LocalScale = new(2f, 2f, 2f);
        child.Position = new(1f, 2f, 3f);

        child.Parent = parent;
        AssertNear(new(1f, 2f, 3f), child.Position);
        AssertNear(Vector3.One, child.LossyScale);
        parent.Position += Axis.Up;
        AssertNear(new(1f, 3f, 3f), child.Position);

        child.SetParent(null);
        child.LocalPosition = Axis.Forward;
        child.SetParent(parent, keepWorldPlacement: false);
        AssertNear(new(12f, 1f, 0f), child.Position); // z forward, turned about y, points along x
        Assert.Throws<ArgumentException>(() => parent.SetParent(child));
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(30, 200, 100)]
    [InlineData(270, 45, 0)]
    [InlineData(350, 10, 359)]
    public void EulerAnglesReadBackAsTheSameRotation(float x, float y, float z)
    {
        Quaternion rotation = Rotations.FromEuler(x, y, z);
        Assert.Equal(0f, Rotations.Angle(rotation, Rotations.FromEuler(rotation.ToEuler())), 0.1f);
    }

    [Fact]
    public void ValuesThatWouldSpoilTheSceneAreRefused()
    {
        Transform target = new GameObject().Transform;
        target.Position = Vector3.One;
        target.Position = new(float.NaN, 0f, 0f);
        target.Forward = Axis.Right;
        target.Forward = Vector3.Zero;
        AssertNear(Vector3.One, target.Position);
        AssertNear(Axis.Right, target.Forward);
        target.Rotation = default;
        AssertNear(Axis.Forward, target.Forward);
        target.LocalScale = new(1f, 1f, 0f);
        Assert.True(target.InverseTransformPoint(new(5f, 5f, 5f)).IsFinite());
    }

    [Fact]
    public void ChildrenFollowAnObjectWhoseTransformWasReplaced()
    {
        GameObject parent = new("parent");
        Transform child = new GameObject("child").Transform;
        child.SetParent(parent.Transform);
        AssertNear(Vector3.Zero, child.Position);
        parent.AddComponent<Engine.UI.RectTransform>();
        parent.Transform.Position = Axis.Up;
        AssertNear(Axis.Up, child.Position);
    }

    [Fact]
    public void ChangeFlagReportsEveryMoveOfAnAncestor()
    {
        Transform parent = new GameObject().Transform, child = new GameObject().Transform;
        child.Parent = parent;
        for (int i = 1; i < 3; i++)
        {
            child.HasChanged = false;
            Assert.False(child.HasChanged);
            parent.Position = new(i, 0f, 0f);
            Assert.True(child.HasChanged);
        }
    }

    [Fact]
    public void ChildrenKeepTheirOrderWhateverLeavesThem()
    {
        Transform parent = new GameObject("parent").Transform;
        List<GameObject> expected = [];
        Random random = new(1);
        for (int i = 0; i < 500; i++)
        {
            if (expected.Count < 3 || random.Next(5) < 3)
            {
                expected.Add(new($"{i}"));
                expected[^1].Transform.Parent = parent;
                continue;
            }
            int leaving = random.Next(3) switch { 0 => 0, 1 => expected.Count - 1, _ => random.Next(expected.Count) };
            expected[leaving].DestroyNow();
            expected.RemoveAt(leaving);
            Assert.Equal(expected, parent.Children.ToArray().Select(child => child.GameObject));
        }
    }

    [Fact]
    public void FindsChildrenByPathAndObjectsByName()
    {
        Transform root = new GameObject("root").Transform, a = new GameObject("a").Transform, b = new GameObject("b").Transform;
        a.Parent = root;
        b.Parent = a;
        b.GameObject.SetActive(false);
        Assert.Same(b, root.Find("a/b"));
        Assert.Same(a, b.Find(".."));
        Assert.Null(root.Find("b"));
        Assert.Null(GameObject.Find("b"));
        b.GameObject.SetActive(true);
        Assert.Same(b.GameObject, GameObject.Find("b"));
        Assert.Same(b.GameObject, GameObject.Find("/root/a/b"));
        b.GameObject.Name = "c";
        Assert.Null(GameObject.Find("b"));
        Assert.Same(b.GameObject, GameObject.Find("c"));
        Assert.Null(GameObject.Find("/nobody/a"));
        b.SetAsFirstSibling();
        Assert.Equal(0, b.SiblingIndex);

        GameObject twin = root.GameObject.Clone();
        root.GameObject.DestroyNow();
        Assert.Same(twin.Transform.Find("a/c")!.GameObject, GameObject.Find("c"));
        twin.DestroyNow();
        Assert.Null(GameObject.Find("c"));
    }

    private static void AssertNear(Vector3 expected, Vector3 actual)
        => Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"expected {expected}, got {actual}");
}
