/*
 * Checks the child lookup, hierarchy text, log filter and texture helpers against real engine
 * objects. The constructor builds the tree that the lookup and dump tests share: root holds body
 * (with a head of its own), then a second object named root, then a second head. The repeated
 * names are deliberate, as they show which match a search prefers. xUnit makes a new instance for
 * each case, so a test may change the tree without affecting the others.
 */
using Client.Core;
using Client.Core.Threads;
using Client.Diagnostics;
using Engine;
using Engine.Rendering.Textures;

namespace Client.Tests.Core;

public sealed class CommonUtilTests : IDisposable
{
    private readonly World _world = new();
    private readonly GameObject _root = new("root");

    public CommonUtilTests()
    {
        GameObject body = Add("body", _root);
        Add("head", body);
        Add("root", _root);
        Add("head", _root);
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ChildrenAreFoundByNamePathAndDepth()
    {
        // An empty path means the starting object itself, not a missing child.
        Assert.Same(_root, CommonUtil.FindChild(_root, []));
        Assert.Same(CommonUtil.FindChild(_root, "body/head"), CommonUtil.FindChild(_root, "body", "head"));
        Assert.Null(CommonUtil.FindChild(_root, "body", "tail"));
        // The search counts the starting object as a match, so the child that is also named root
        // is not reached.
        Assert.Same(_root, CommonUtil.FindDeepChild(_root, "root"));
        // Two objects are named head: this search goes down into body before it gets to root's
        // later children, while FindDeep on the next line gives the head directly under root.
        Assert.Equal("root.body.head", HierarchyText.GetPath(CommonUtil.FindDeepChild(_root, "head")!));
        Assert.Equal("root.head", HierarchyText.GetPath(CommonUtil.FindDeep(_root.Transform, "head")!.GameObject));
    }

    [Fact]
    public void StrictFormsNameWhatIsMissing()
    {
        CommonUtil.GetChildComponent(_root, out Transform head, "body", "head");
        Assert.Equal("body", head.Parent!.Name);
        // The wording depends on the form of the call: a single name is quoted in the message, a
        // path given as an array is not.
        AssertFails("Child with name x not found in root (GameObject)", () => CommonUtil.GetChild(_root, out _, "x"));
        AssertFails("Child not found in root (GameObject)", () => CommonUtil.GetChild(_root, out _, ["body", "x"]));
        AssertFails(
            "Component with child name body and type MainThreadTask not found in root (GameObject)",
            () => CommonUtil.GetChildComponent(_root, out MainThreadTask _, "body"));
        AssertFails(
            "Component with type MainThreadTask (last child name: ) not found in root (GameObject)",
            () => CommonUtil.GetChildComponent(_root, out MainThreadTask _, []));
    }

    [Fact]
    public void DumpShowsTheTreeDownToTheLimit()
    {
        _root.Transform.Position = new(1f, 2.5f, 0f);
        Assert.Equal("root ((1.0, 2.5, 0.0))\n", HierarchyText.Dump(_root, 0));
        // Limit 1 gives four lines: root, body, the inner root and the direct head. The head below
        // body is left out.
        Assert.Equal(4, HierarchyText.Dump(_root, 1).Count(letter => letter == '\n'));
        Assert.Contains("\n    head (", HierarchyText.Dump(_root, -1));
        Assert.Equal("(null)\n", HierarchyText.Dump(null, -1));
    }

    [Theory]
    [InlineData("Unable to find shaders used for the terrain engine. Please", LogKind.Error, LogKind.Warning)]
    [InlineData("Unable to find shaders used for the terrain engine.", LogKind.Log, LogKind.Log)]
    [InlineData("another error", LogKind.Error, LogKind.Error)]
    public void OnlyTheHarmlessShaderErrorBecomesAWarning(string message, LogKind kind, LogKind expected)
    {
        string stackTrace = "";
        CommonUtil.FilterLogMessage(ref message, ref stackTrace, ref kind);
        Assert.Equal(expected, kind);
    }

    [Fact]
    public void PictureGetsItsAlphaFromTheSecondArray()
    {
        Texture2D source = new(2, 2, TextureFormat.RGB24, mipmaps: false);
        // Each pixel has its own red value, so a swapped row or column would show in the result.
        source.SetPixels([new(10, 0, 0), new(20, 0, 0), new(30, 0, 0), new(40, 0, 0)]);
        byte[] image = source.EncodeToPng();
        Texture2D texture = CommonUtil.GenAlphaTexFromJPG(image, [1, 2, 3, 4])!;
        // Each byte of the second array becomes the alpha of the pixel at the same index, and the
        // colours stay as they were.
        Assert.Equal([new(10, 0, 0, 1), new(20, 0, 0, 2), new(30, 0, 0, 3), new(40, 0, 0, 4)], texture.GetPixels());
        // Three alpha values for four pixels give null, as do an unreadable image and a missing
        // array below; none of them throws.
        Assert.Null(CommonUtil.GenAlphaTexFromJPG(image, [1, 2, 3]));
        Assert.Null(CommonUtil.GenAlphaTexFromJPG([1, 2, 3], [1, 2, 3, 4]));
        Assert.Null(CommonUtil.GenAlphaTexFromJPG(image, null));
    }

    private static GameObject Add(string name, GameObject parent)
    {
        GameObject made = new(name);
        made.Transform.SetParent(parent.Transform);
        return made;
    }

    private static void AssertFails(string message, Action action)
        => Assert.Equal(message, Assert.Throws<InvalidOperationException>(action).Message);
}
