/*
 * Checks how UI graphics build their meshes and how a canvas gathers them into draws, with further
 * tests for events, scene files and failures that must stay local. A test adds elements to its
 * panel, runs frames so that pending changes are applied, and then reads a graphic's own mesh or
 * the draws that the NullDevice recorded. CountDraws joins the last two steps, and AreaOf turns a
 * mesh into a number that shows gaps and overlaps.
 */
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.Scene.Saving;
using Engine.UI.Canvases;
using Engine.UI.Elements;
using Engine.UI.Events;
using Engine.UI.Fonts;

namespace Engine.Tests.UI.Elements;

public sealed class GraphicTests : IDisposable
{
    private readonly Panel _panel = new();

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void OnlyWhatHasChangedIsRebuilt()
    {
        CountingGraphic[] graphics = [.. Enumerable.Range(0, 10).Select(i => _panel.Add<CountingGraphic>(new(100f * i, 100f), new(50f)))];
        _panel.Frames(3);
        Assert.All(graphics, graphic => Assert.Equal(1, graphic.Builds));
        graphics[3].Color = Color.Red;
        graphics[4].Transform.Position += new Vector3(5f, 0f, 0f); // moves without a new mesh
        _panel.Frames(2);
        Assert.Equal([1, 1, 1, 2, 1, 1, 1, 1, 1, 1], graphics.Select(graphic => graphic.Builds));
    }

    [Fact]
    public void TextsGetOtherGlyphsInAWindowOfAnotherSize()
    {
        _panel.Canvas.GameObject.AddComponent<CanvasScaler>().ReferenceResolution = new(1280f, 720f);
        Text text = _panel.Add<Text>(new(200f, 200f), new(300f, 100f));
        (text.Content, text.FontSize) = ("sharp", 40);
        _panel.Frames();
        float height = text.Generator.Lines[0].Height;
        Graphics.Device.Resize(640, 360); // the canvas keeps its size in units, and the text its place
        _panel.Frames();
        // The scale drops to 640 / 1280 = one half. Line heights follow the window's pixels and
        // not canvas units, so half the height shows that the text was laid out anew.
        Assert.Equal(height / 2f, text.Generator.Lines[0].Height, 1f);
    }

    [Fact]
    public void GraphicsOfOneLookAreDrawnTogetherUnlessOthersLieBetween()
    {
        for (int i = 0; i < 5; i++) // a list of rows, each with a text on it
        {
            Image row = _panel.Add<Image>(new(200f, 50f + 60f * i), new(300f, 50f));
            _panel.Add<Text>(new(200f, 50f + 60f * i), new(300f, 50f), row.Transform).Content = "row";
        }
        // Rows are 50 high and 60 apart, so none covers another's text. All five images can go
        // first and all five texts after them: two draws instead of ten.
        Assert.Equal(2, CountDraws());
        _panel.Add<Image>(new(65f, 65f), new(20f)); // covers the first text
        // The new image spans 55 to 75 on both axes, inside the first text's 50 to 350 by 25 to
        // 75. It must come after that text and so can't join the draw of the rows.
        Assert.Equal(3, CountDraws());
    }

    /// <remarks>Else the canvas would draw it for ever, and fail once it is destroyed.</remarks>
    [Fact]
    public void CanvasHearsWhatLeavesAnObjectThatIsNoElement()
    {
        Transform group = new GameObject("group").Transform;
        group.SetParent(_panel.Canvas.Transform);
        Image image = _panel.Add<Image>(new(100f, 100f), new(50f), group);
        Assert.Equal(1, CountDraws());
        image.Transform.SetParent(null);
        Assert.Equal(0, CountDraws());
    }

    [Fact]
    public void GraphicsKnowTheCanvasThatTheirGroupWasMovedTo()
    {
        Transform group = _panel.Canvas.Transform.AddChild("group");
        Image picture = _panel.Add<Image>(new(200f, 200f), new(50f), group);
        // Reading the canvas before the move matters: a value remembered here would fail the check
        // below.
        Assert.Equal(_panel.Canvas, picture.Canvas);
        Canvas other = new GameObject("other").AddComponent<Canvas>();
        group.SetParent(other.Transform);
        Assert.Equal(other, picture.Canvas);
    }

    [Fact]
    public void LaterGraphicStillCoversAnEarlierOneThatItMovesOver()
    {
        _panel.Add<Image>(new(100f, 100f), new(50f));
        RawImage covered = _panel.Add<RawImage>(new(300f, 100f), new(50f));
        covered.Texture = new Texture2D(4, 4);
        Image moving = _panel.Add<Image>(new(500f, 100f), new(50f));
        Assert.Equal(2, CountDraws());
        moving.Transform.Position = new(310f, 100f, 0f);
        // At 310 the image spans 285 to 335 and overlaps the textured one, 275 to 325. Sharing a
        // draw with the first image, as before, would put it underneath.
        Assert.Equal(3, CountDraws());
    }

    /// <summary>
    /// The copies include the text itself: an outline adds four, so 4 letters give 4 * 6 * 5 = 120
    /// indices. For the long texts those four must be left out, and the text itself ends at
    /// LongestText letters.
    /// </summary>
    [Theory, InlineData(4, 5), InlineData(30_000, 1), InlineData(500_000, 1)]
    public void EffectsLeaveOutCopiesOfTextsThatNoScreenHolds(int length, int copies)
    {
        Text text = _panel.Add<Text>(new(200f, 200f), new(300f, 100f));
        (text.Content, text.VerticalOverflow) = (new('m', length), VerticalOverflow.Overflow);
        text.GameObject.AddComponent<Outline>();
        _panel.Frames();
        Assert.Equal(Math.Min(length, TextLayout.LongestText) * 6 * copies, text.Mesh.IndexCount);
        Assert.InRange(text.Mesh.VertexCount, 1, UIMesh.MostVertices);
    }

    [Fact]
    public void HiddenAndCutOffGraphicsAreNotDrawn()
    {
        RectMask2D mask = _panel.Add<RectMask2D>(new(200f, 200f), new(100f));
        Image outside = _panel.Add<Image>(new(300f, 200f), new(50f), mask.Transform);
        // The mask spans 150 to 250 and the image 275 to 325, so nothing of it shows.
        Assert.Equal(0, CountDraws());
        outside.Transform.Position = new(240f, 200f, 0f);
        Assert.Equal(1, CountDraws());
        CanvasGroup group = _panel.Canvas.GameObject.AddComponent<CanvasGroup>();
        group.Alpha = 0f;
        Assert.Equal(0, CountDraws());
    }

    [Fact]
    public void MaskIsDrawnBeforeItsContentAndTakenBackAfterwards()
    {
        Image shape = _panel.Add<Image>(new(200f, 200f), new(100f));
        shape.GameObject.AddComponent<Mask>();
        _panel.Add<Image>(new(200f, 200f), new(50f), shape.Transform);
        _panel.Add<Image>(new(600f, 200f), new(50f));
        Assert.Equal(4, CountDraws());
        int reference = Shader.PropertyToId("_Stencil"), operation = Shader.PropertyToId("_StencilOp");
        // The shape writes 128, its content carries the same reference and leaves the stencil
        // alone, and the shape drawn again sets it back to zero. The image outside looks like the
        // content, but its reference of 0 keeps the two out of one draw.
        Assert.Equal(
            [(128f, StencilOperation.Replace), (128f, StencilOperation.Keep), (128f, StencilOperation.Zero), (0f, StencilOperation.Keep)],
            ((NullDevice)Graphics.Device).Drawn.Select(draw => (draw.Overrides!.GetFloat(reference), (StencilOperation)draw.Overrides.GetFloat(operation))));
    }

    [Fact]
    public void MaskIsTakenBackWhereItHasMovedTo()
    {
        Image shape = _panel.Add<Image>(new(200f, 200f), new(100f));
        shape.GameObject.AddComponent<Mask>();
        _panel.Frames();
        shape.Transform.Position += new Vector3(50f, 0f, 0f);
        _panel.Frames();
        // Bounds are measured from the middle of the canvas, 1280 wide: 200 + 50 - 640 = -390. A
        // closing draw left at the old place would give -440.
        Assert.Equal([-390f, -390f], ((NullDevice)Graphics.Device).Drawn.Select(draw => draw.Mesh.Bounds.Center.X));
    }

    /// <summary>
    /// Area is checked besides the bounds because these can't show every shape: Radial90 at one
    /// half fills a triangle of area 2500 whose bounds are the whole 100 by 50.
    /// </summary>
    [Theory]
    [InlineData(FillMethod.Horizontal, 0, 0.25f, 25f, 50f)]
    [InlineData(FillMethod.Vertical, 1, 0.5f, 100f, 25f)]
    [InlineData(FillMethod.Radial90, 0, 0.5f, 100f, 50f)]
    [InlineData(FillMethod.Radial180, 2, 0.5f, 50f, 50f)]
    [InlineData(FillMethod.Radial360, 0, 0.25f, 50f, 25f)]
    public void FilledImageCoversItsShare(FillMethod method, int origin, float amount, float width, float height)
    {
        Image image = _panel.Add<Image>(new(200f, 200f), new(100f, 50f));
        (image.Type, image.FillMethod, image.FillOrigin, image.FillAmount) = (ImageType.Filled, method, origin, amount);
        UIMesh mesh = new();
        image.PopulateMesh(mesh);
        Assert.Equal(width, mesh.Bounds.Width, 0.01f);
        Assert.Equal(height, mesh.Bounds.Height, 0.01f);
        Assert.Equal(100f * 50f * amount, AreaOf(mesh), 0.5f);
    }

    [Fact]
    public void SlicedImageKeepsItsBorders()
    {
        Image image = _panel.Add<Image>(new(200f, 200f), new(100f, 50f));
        image.Sprite = new Sprite(new Texture2D(32, 32), new(0f, 0f, 32f, 32f), new(0.5f), 100f, border: new(8f, 4f, 8f, 4f));
        image.Type = ImageType.Sliced;
        UIMesh mesh = new();
        image.PopulateMesh(mesh);
        Assert.Equal(9 * 4, mesh.VertexCount);
        // The border of 8 keeps its size beside a stretched middle: -50 + 8 = -42 and 50 - 8 = 42.
        // In the texture the same cuts lie at 8 / 32 and 24 / 32.
        Assert.Equal([-50f, -42f, 42f, 50f], mesh.Vertices.ToArray().Select(vertex => vertex.Position.X).Distinct().Order());
        Assert.Equal([0f, 0.25f, 0.75f, 1f], mesh.Vertices.ToArray().Select(vertex => vertex.TexCoord.X).Distinct().Order());
        Assert.Equal(5000f, AreaOf(mesh), 0.1f);
    }

    /// <summary>
    /// A sprite of 24 with borders of 8 has a middle tile of 8. In 100 by 50 the inside is 84 by
    /// 34, so 10.5 and 4.25 tiles round up to 11 and 5: 55 + 2 * 11 + 2 * 5 + 4 = 91. The tall one
    /// would need 12,498 tiles for each edge; these are stretched instead, leaving two edges and
    /// four corners.
    /// </summary>
    [Theory]
    [InlineData(100f, 50f, 91)] // 11 columns and 5 rows of tiles, two edges of each, four corners
    [InlineData(16f, 100_000f, 6)] // the edges leave no middle, and so many tiles would cost more than they show
    public void TiledPictureRepeatsItsMiddleAndEdges(float width, float height, int tiles)
    {
        Texture2D texture = new(32, 32);
        Image image = _panel.Add<Image>(new(200f, 200f), new(width, height));
        image.Sprite = new(texture, new(0f, 0f, 24f, 24f), new(0.5f), 100f, new(8f));
        image.Type = ImageType.Tiled;
        _panel.Frames();
        // The last tiles must be cut to fit, or 11 tiles of 8 would cover 88 where 84 are free.
        Assert.Equal(1f, AreaOf(image.Mesh) / (width * height), 0.001f);
        Assert.Equal(tiles * 4, image.Mesh.VertexCount);
    }

    [Fact]
    public void ShadowStacksACopyUnderTheGraphic()
    {
        Image image = _panel.Add<Image>(new(200f, 200f), new(100f, 50f));
        image.Color = new(1f, 1f, 1f, 128 / 255f);
        Shadow shadow = image.GameObject.AddComponent<Shadow>();
        (shadow.EffectColor, shadow.EffectDistance) = (Color.Red, new(3f, -2f));
        _panel.Frames();
        // After an effect a quad has six vertices, three for each triangle, so copy and graphic
        // make 12. The copy comes first because later triangles cover earlier ones, and the
        // graphic's alpha of 128 carries over to it.
        Assert.Equal(12, image.Mesh.VertexCount);
        Assert.Equal(new Color32(255, 0, 0, 128), image.Mesh[0].Color);
        Assert.Equal(new Vector3(3f, -2f, 0f), image.Mesh[0].Position - image.Mesh[6].Position);
        Assert.Equal(new Color32(255, 255, 255, 128), image.Mesh[6].Color);
    }

    [Fact]
    public void EventsKeepToTheirListenersWhileTheseChange()
    {
        UIEvent<int> changed = new();
        List<string> calls = [];
        void Second(int value) => calls.Add($"second {value}");
        void First(int value)
        {
            calls.Add($"first {value}");
            changed.RemoveListener(First);
            changed.AddListener(Second);
        }
        changed.AddListener(First);
        changed.AddListener(_ => throw new InvalidOperationException("a faulty listener"));
        changed.AddListener(Second);
        changed.Invoke(1);
        changed.Invoke(2);
        // What First changes counts from the next Invoke, so Second runs once for 1. For 2, First
        // is gone and Second is listed twice. The listener that throws stops neither those after
        // it nor the caller.
        Assert.Equal(["first 1", "second 1", "second 2", "second 2"], calls);
    }

    [Fact]
    public void SceneFileBindsEventsToMethods()
    {
        // Targets are named by id, be it a component (#label) or an object (#button). Method may
        // also name a property, here one of the object's Text, and arguments are converted from
        // text to the type needed.
        const string file = """
            {
              "name": "button",
              "id": "button",
              "components": [
                { "type": "Button", "OnClick": { "Calls": [
                  { "Target": "#label", "Method": "Content", "Argument": "clicked" },
                  { "Target": "#button", "Method": "FontSize", "Argument": "31" },
                  { "Target": "#button", "Method": "SetActive", "Argument": "false" }
                ] } },
                { "type": "Text", "id": "label" }
              ]
            }
            """;
        GameObject template = SceneFile.Read(System.Text.Encoding.UTF8.GetBytes(file), "test", (_, _) => null)[0];
        // The clone's calls must aim at its own parts. Else the click would change the template,
        // which the last two checks rule out.
        GameObject button = template.Clone(_panel.Canvas.Transform);
        button.GetComponent<Engine.UI.Controls.Button>()!.OnClick.Invoke();
        Assert.Equal(("clicked", 31), (button.GetComponent<Text>()!.Content, button.GetComponent<Text>()!.FontSize));
        Assert.False(button.ActiveSelf);
        Assert.True(template.ActiveSelf);
        Assert.Equal("", template.GetComponent<Text>()!.Content);
    }

    [Fact]
    public void FileMayNameAValueBeforeItsLimits()
    {
        // Were Value clamped as soon as it is read, 50 could be cut to the limit in force before
        // MaxValue.
        const string file = """{ "components": [{ "type": "Slider", "Value": 50, "MaxValue": 100 }] }""";
        GameObject template = SceneFile.Read(System.Text.Encoding.UTF8.GetBytes(file), "test", (_, _) => null)[0];
        Assert.Equal(50f, template.Clone().GetComponent<Engine.UI.Controls.Slider>()!.Value);
    }

    [Fact]
    public void CanvasThatFailsCostsOnlyItself()
    {
        Canvas broken = _panel.Canvas, whole = new GameObject("whole", typeof(Canvas)).GetComponent<Canvas>()!;
        _panel.Add<Image>(new(200f, 200f), new(50f), whole.Transform);
        Assert.ThrowsAny<Exception>(() => broken.Mode = (CanvasMode)3);
        Assert.Equal(1, CountDraws());
    }

    [Fact]
    public void EffectThatFailsCostsOnlyItself()
    {
        Image broken = _panel.Add<Image>(new(200f, 200f), new(50f)), whole = _panel.Add<Image>(new(400f, 200f), new(50f));
        // The faulty effect comes before the shadow, so 12 vertices show that later effects still
        // run.
        broken.GameObject.AddComponent<FaultyEffect>();
        broken.GameObject.AddComponent<Shadow>();
        _panel.Frames(2);
        Assert.Equal((12, 4), (broken.Mesh.VertexCount, whole.Mesh.VertexCount));
        whole.Color = Color.Red;
        _panel.Frames();
        Assert.Equal((Color32)Color.Red, whole.Mesh[0].Color);
    }

    /// <summary>
    /// Runs a frame first, so that changes made just before take effect. Drawn holds the draws of
    /// the last frame, not a running total.
    /// </summary>
    private int CountDraws()
    {
        _panel.Frames();
        return ((NullDevice)Graphics.Device).Drawn.Count;
    }

    /// <summary>
    /// Half the cross product of two sides is a triangle's area. Lengths have no sign, so winding
    /// doesn't matter and overlapping triangles count twice.
    /// </summary>
    private static float AreaOf(UIMesh mesh)
    {
        float area = 0f;
        for (int i = 0; i < mesh.IndexCount; i += 3)
        {
            Vector3 a = mesh[mesh.Indices[i]].Position, b = mesh[mesh.Indices[i + 1]].Position, c = mesh[mesh.Indices[i + 2]].Position;
            area += Vector3.Cross(b - a, c - a).Length() / 2f;
        }
        return area;
    }

    private sealed class FaultyEffect : MeshEffect
    {
        public override void ModifyMesh(UIMesh mesh) => throw new InvalidOperationException("a fault");
    }

    private sealed class CountingGraphic : MaskableGraphic
    {
        public int Builds { get; private set; }

        public override void PopulateMesh(UIMesh mesh)
        {
            Builds++;
            base.PopulateMesh(mesh);
        }
    }
}
