/*
 * Checks what layout groups, the content size fitter, text and the canvas scaler make of
 * rectangles, on a Panel with a screen of 1280 x 720. xUnit makes a new instance of the class for
 * a test, so a test has its own panel, which Dispose takes down. The layout tests build a tree,
 * run a frame so that the layout happens, and compare sizes and positions; after a change they run
 * another frame. Positions are centres counted from the middle of the parent, with Y upwards.
 */
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Elements;
using Engine.UI.Layout;

namespace Engine.Tests.UI;

public sealed class LayoutTests : IDisposable
{
    private readonly Panel _panel = new();

    public void Dispose() => _panel.Dispose();

    [Fact]
    public void ColumnGivesPreferredSizesAndSharesWhatIsLeft()
    {
        VerticalLayoutGroup group = _panel.Add<VerticalLayoutGroup>(new(200f), new(200f, 300f));
        group.Padding = new(10, 10, 20, 20);
        group.Spacing = 5f;
        group.ChildForceExpandHeight = false;
        RectTransform one = AddElement(group, preferredHeight: 50f), two = AddElement(group, preferredHeight: 40f, flexibleHeight: 1f);
        RectTransform ignored = AddElement(group, preferredHeight: 70f);
        ignored.GetComponent<LayoutElement>()!.IgnoreLayout = true;
        _panel.Frames();
        // Padding leaves 180 x 260 of the 200 x 300. Of the 260, 50 go to the first element and 5
        // to the spacing; the second takes the other 205, because only it has a flexible height.
        Assert.Equal(new Vector2(180f, 50f), one.Rect.Size);
        Assert.Equal(new Vector2(180f, 205f), two.Rect.Size);
        // The padded area begins at 150 - 20 = 130, so the centres are 130 - 25 = 105 and 130 - 50
        // - 5 - 102.5 = -27.5.
        Assert.Equal((105f, -27.5f), (one.LocalPosition.Y, two.LocalPosition.Y));
        Assert.Equal(new Vector2(100f), ignored.Rect.Size);

        one.GameObject.SetActive(false);
        _panel.Frames();
        // The spacing goes together with the first element, which leaves the full 260.
        Assert.Equal(260f, two.Rect.Height);
    }

    [Fact]
    public void NestedGroupsFitTheirContent()
    {
        VerticalLayoutGroup outer = _panel.Add<VerticalLayoutGroup>(new(300f), new(200f, 10f));
        outer.ChildForceExpandHeight = outer.ChildForceExpandWidth = false;
        ContentSizeFitter fitter = outer.GameObject.AddComponent<ContentSizeFitter>();
        fitter.HorizontalFit = fitter.VerticalFit = FitMode.PreferredSize;
        HorizontalLayoutGroup row = _panel.Add<HorizontalLayoutGroup>(new(300f), new(10f), outer.Transform);
        row.Spacing = 4f;
        AddElement(row, preferredHeight: 30f, preferredWidth: 60f);
        RectTransform last = AddElement(row, preferredHeight: 20f, preferredWidth: 40f);
        _panel.Frames();
        // 60 + 4 + 40 wide, and as high as the higher element. The preferred size of the inner
        // group passes through the outer one to the fitter, which replaces the 200 x 10 given
        // above.
        Assert.Equal(new Vector2(104f, 30f), outer.RectTransform.Rect.Size);

        last.GetComponent<LayoutElement>()!.PreferredWidth = 100f;
        _panel.Frames();
        Assert.Equal(164f, outer.RectTransform.Rect.Width);
    }

    [Theory]
    [InlineData(GridConstraint.Flexible, 0, 3, 2)]
    [InlineData(GridConstraint.FixedColumnCount, 2, 2, 3)]
    [InlineData(GridConstraint.FixedRowCount, 1, 5, 1)]
    [InlineData(GridConstraint.FixedRowCount, 4, 2, 4)]
    public void GridPlacesCellsInLines(GridConstraint constraint, int count, int columns, int rows)
    {
        // Three cells of 50 with two gaps of 10 fill the 170 exactly, hence 3 columns for the
        // flexible grid. Four fixed rows need two columns for five cells, and still all four rows
        // must be in use.
        GridLayoutGroup grid = _panel.Add<GridLayoutGroup>(new(300f), new(170f, 400f));
        (grid.CellSize, grid.Spacing, grid.Constraint, grid.ConstraintCount) = (new(50f, 30f), new(10f, 5f), constraint, count);
        RectTransform[] cells = [.. Enumerable.Range(0, 5).Select(_ => AddElement(grid, 0f))];
        _panel.Frames();
        Assert.Equal(columns, cells.Select(cell => cell.LocalPosition.X).Distinct().Count());
        Assert.Equal(rows, cells.Select(cell => cell.LocalPosition.Y).Distinct().Count());
        // Half a cell in from the upper left corner: -85 + 25 and 200 - 15.
        Assert.Equal(new Vector3(-60f, 185f, 0f), cells[0].LocalPosition);
        Assert.Equal(new Vector2(50f, 30f), cells[4].Rect.Size);
    }

    [Fact]
    public void ElementsThatFailOrTakeTheirLayoutAwayCostNoOther()
    {
        HorizontalLayoutGroup lost = _panel.Add<HorizontalLayoutGroup>(new(100f), new(80f, 50f));
        HorizontalLayoutGroup kept = _panel.Add<HorizontalLayoutGroup>(new(300f), new(80f, 50f));
        // Told is set when the element is already in its group, so it runs once the layout resizes
        // the element. This one destroys the group in the middle of its own layout; the next one
        // throws.
        AddElement(lost, preferredHeight: 10f).GameObject.AddComponent<RectListener>().Told = lost.GameObject.DestroyNow;
        AddElement(kept, preferredHeight: 10f).GameObject.AddComponent<RectListener>().Told = static () => throw new InvalidOperationException("on purpose");
        RectTransform last = AddElement(kept, preferredHeight: 10f);
        _panel.Frames();
        Assert.Equal(40f, last.Rect.Width);

        kept.Spacing = 20f;
        _panel.Frames();
        Assert.Equal(30f, last.Rect.Width);
    }

    [Fact]
    public void TextIsAsHighAsItsLinesAtTheWidthItGets()
    {
        VerticalLayoutGroup group = _panel.Add<VerticalLayoutGroup>(new(300f), new(100f, 500f));
        // Otherwise the group would stretch the text over the spare height of the 500.
        group.ChildForceExpandHeight = false;
        Text text = _panel.Add<Text>(new(300f), new(10f), group.Transform);
        text.FontSize = 20;
        text.Content = "一二三四五六七八九十";
        _panel.Frames();
        // Five characters of 20 fit into 100, so ten make two lines of 24.
        Assert.Equal((100f, 48f), (text.RectTransform.Rect.Width, text.RectTransform.Rect.Height));
    }

    [Theory]
    [InlineData(1920, 1080, 1f, 1920f, 1080f)]
    [InlineData(1280, 720, 2f / 3f, 1920f, 1080f)]
    [InlineData(1000, 1000, 0.5208333f, 1920f, 1920f)]
    public void ScaledCanvasShowsAllOfItsReferenceResolution(int width, int height, float scale, float canvasWidth, float canvasHeight)
    {
        Engine.Rendering.Graphics.Device.Resize(width, height);
        _panel.Canvas.GameObject.AddComponent<CanvasScaler>().ReferenceResolution = new(1920f, 1080f);
        var rect = (RectTransform)_panel.Canvas.Transform;
        // The smaller ratio wins: for 1000 x 1000 it is 1000 / 1920 = 0.5208 and not 1000 / 1080,
        // which makes the canvas 1000 / 0.5208 = 1920 units high.
        Assert.Equal(scale, rect.LossyScale.X, 0.0001f); // at once, without a frame
        Assert.Equal(canvasWidth, rect.Rect.Width, 0.01f);
        Assert.Equal(canvasHeight, rect.Rect.Height, 0.01f);
        Span<Vector3> corners = stackalloc Vector3[4];
        // Corner 0 is the lower left one and corner 2 lies opposite, so at any of these scales the
        // canvas must reach from (0, 0) to (width, height).
        rect.GetWorldCorners(corners);
        Assert.True(corners[0].Length() < 0.01f && Vector3.Distance(corners[2], new(width, height, 0f)) < 0.01f);
    }

    /// <summary>
    /// A size of -1 counts as not given: the first element of the column gets no share of the spare
    /// height.
    /// </summary>
    private static RectTransform AddElement(LayoutGroup group, float preferredHeight, float flexibleHeight = -1f, float preferredWidth = -1f)
    {
        LayoutElement element = new GameObject("element", typeof(LayoutElement)).GetComponent<LayoutElement>()!;
        (element.PreferredHeight, element.FlexibleHeight, element.PreferredWidth) = (preferredHeight, flexibleHeight, preferredWidth);
        element.Transform.SetParent(group.Transform, keepWorldPlacement: false);
        return element.RectTransform;
    }

    private sealed class RectListener : UIComponent
    {
        public Action? Told;

        public override void OnRectChanged() => Told?.Invoke();
    }
}
