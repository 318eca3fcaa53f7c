/*
 * Checks scroll lists that keep cells only for the rows near the view and use them again for
 * others. Show builds the panel, a pool of cells and Lua functions that note which row a cell was
 * told to show; tests then drive the list by script, pointer or wheel and look at the cells in the
 * view. Show has to come first, as it sets _list and the Lua globals that later scripts use or
 * wrap. Rows count from 0 in the list's calls and in RowOf, but from 1 in Rows and in the Lua
 * callbacks.
 */
using Client.UI.Lists;
using Engine.Input;
using Engine.UI;
using Engine.UI.Controls;

namespace Client.Tests.UI;

public sealed class LoopScrollRectTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();
    private LoopScrollRect _list = null!;

    public void Dispose() => _panel.Dispose();

    /// <summary>
    /// Four rows of 50 fit into the view of 200. RefillCells starts at a row, RefillCellsFromEnd
    /// leaves out that many at the end: 10 of 100 gives 87-90. A start too close to the end is
    /// moved back until the view is full, so 500 gives 97-100; a total of -1 sets no end.
    /// RefreshCells moves a shrunken list back likewise: from row 50 with 52 left, it shows 49-52.
    /// Reversed lists count from the other end. The name 'none' has no pool, so the list stops
    /// before that row.
    /// </summary>
    [Theory]
    [InlineData("list.totalCount = 100; list:RefillCells(0)", "1-4")]
    [InlineData("list.totalCount = 100; list:RefillCells(50)", "51-54")]
    [InlineData("list.totalCount = 100; list:RefillCells(500)", "97-100")]
    [InlineData("list.totalCount = 100; list:RefillCellsFromEnd(100)", "1-4")]
    [InlineData("list.totalCount = 2; list:RefillCells(2)", "1-2")]
    [InlineData("list.totalCount = 100; list:RefillCells(-5)", "1-4")]
    [InlineData("list.totalCount = 100; list:RefillCellsFromEnd(0)", "97-100")]
    [InlineData("list.totalCount = 100; list:RefillCellsFromEnd(10)", "87-90")]
    [InlineData("list.totalCount = 2; list:RefillCells(0)", "1-2")]
    [InlineData("list.totalCount = 0; list:RefillCells(0)", "")]
    [InlineData("list.totalCount = -1; list:RefillCells(7)", "8-11")]
    [InlineData("list.totalCount = -1; list:RefillCells(7); list:RefreshCells()", "8-11")]
    [InlineData("list.totalCount = 100; list:RefillCells(0); list.totalCount = 3; list:RefreshCells()", "1-3")]
    [InlineData("list.totalCount = 100; list:RefillCells(0); list:ClearCells()", "")]
    [InlineData("list:RefillCells(0); list.totalCount = 3; list:RefreshCells()", "1-3")]
    [InlineData("list:RefillCells(0); list.totalCount = 100", "1-4")]
    [InlineData("list.totalCount = 100; list:RefillCells(50); list:ClearCells(); list.totalCount = 100; list:RefreshCells()", "1-4")]
    [InlineData("list.totalCount = 100; list:RefillCells(50); list.totalCount = 20; list:RefreshCells()", "17-20")]
    [InlineData("list.totalCount = 100; list:RefillCells(50); list.totalCount = 2; list:RefreshCells()", "1-2")]
    [InlineData("list.totalCount = 100; list:RefillCells(50); list.totalCount = 52; list:RefreshCells()", "49-52")]
    [InlineData("list.totalCount = 100; list:RefillCells(1); list.totalCount = 3; list:RefreshCells()", "1-3")]
    [InlineData("list.totalCount = 100; list.reverseDirection = true; list:RefillCellsFromEnd(50); list.totalCount = 20; list:RefreshCells()", "17-20")]
    [InlineData("list.totalCount = 100; list.reverseDirection = true; list:RefillCells(0)", "97-100")]
    [InlineData("list.totalCount = 100; list.reverseDirection = true; list:RefillCellsFromEnd(0)", "1-4")]
    [InlineData("list.totalCount = 100; list.prefabSource:SetCellbackGetPrefabNameByIndex(function(i) return i < 3 and 'row' or 'none' end); list:RefillCells(0)", "1-2")]
    public void ViewIsFilledFromTheRightRow(string script, string rows)
    {
        Show();
        Assert.Equal("nil", _panel.Scripts.Run(script));
        _panel.Frames();
        Assert.Equal(rows, Rows());
    }

    /// <summary>A panel is opened and filled in one go, before a layout around the list has given it its size.</summary>
    [Theory, InlineData("RefillCells(0)", "1-4"), InlineData("RefillCellsFromEnd(0)", "97-100")]
    public void ListIsFilledBeforeItsFirstLayout(string fill, string rows)
    {
        Show();
        GameObject column = new("column", typeof(RectTransform), typeof(Engine.UI.Layout.VerticalLayoutGroup));
        column.Transform.SetParent(_panel.Canvas.Transform, keepWorldPlacement: false);
        ((RectTransform)column.Transform).SizeDelta = new(200f, 200f);
        // The list has no size when it is filled; the column gives it one only in the layout of
        // the next frame. The start or end that was asked for has to hold until then.
        _list.RectTransform.SizeDelta = Vector2.Zero;
        _list.Transform.SetParent(column.Transform, keepWorldPlacement: false);
        Assert.Equal("nil", _panel.Scripts.Run($"list.totalCount = 100; list:{fill}"));
        _panel.Frames();
        Assert.Equal(rows, Rows());
    }

    [Theory, InlineData(false, "RefillCells(0)", "1-4"), InlineData(false, "RefillCellsFromEnd(0)", "97-100"), InlineData(true, "RefillCells(0)", "97-100"),
        InlineData(false, "RefillCells(50)", "51-54")]
    public void HiddenListIsFilled(bool reverse, string fill, string rows)
    {
        Show(reverse: reverse);
        _panel.Canvas.SetActive(false);
        _panel.Frames();
        Assert.Equal("nil", _panel.Scripts.Run($"list.totalCount = 100; list:{fill}"));
        _panel.Frames();
        _panel.Canvas.SetActive(true);
        _panel.Frames(3);
        Assert.Equal(rows, Rows());
        AssertFilled();
    }

    [Fact]
    public void RowsThatComeDontMoveThoseThatAreSeen()
    {
        Show();
        _list.RectTransform.SizeDelta = new(200f, 170f); // not a whole number of rows
        _panel.Scripts.Run("list.totalCount = 3; list:RefillCells(0)");
        _panel.Frames();
        float before = Place(0);
        _panel.Scripts.Run("list.totalCount = 100; list:RefreshCells()");
        _panel.Frames(10);
        Assert.Equal(before, Place(0), 1);
        // The rows hang from the top edge at 85, so their middles lie at 60, 10, -40 and, for the
        // new fourth, -90. Rows takes middles less than 100 from the centre, which includes the
        // fourth though the view ends at -85.
        Assert.Equal("1-4", Rows());
    }

    [Theory, InlineData(false, "95-100"), InlineData(true, "1-6")]
    public void ViewThatGrowsAtTheEndOfItsListIsFilled(bool reverse, string rows)
    {
        Show(reverse: reverse);
        _panel.Scripts.Run("list.totalCount = 100; list:RefillCellsFromEnd(0)");
        _panel.Frames();
        // The list stands at its end, where no rows follow, so the two that the larger view has
        // room for must come in on the other side: 97-100 becomes 95-100.
        _list.RectTransform.SizeDelta = new(200f, 300f);
        _panel.Frames(60);
        Assert.Equal(rows, Rows(halfHeight: 150f));
    }

    [Fact]
    public void CopiedListKeepsItsCellsFromThePoolOfTheFirst()
    {
        Show();
        _panel.Scripts.Run("list.totalCount = 100; list:RefillCells(0)");
        // The copy is made while the list has cells, so it holds copies of them that the pool
        // didn't hand out. From here on, view means the copy in scripts.
        _panel.Name(_list.GameObject.Clone(_panel.Canvas.Transform));
        // The copy gets 'row' cells without an InitPool of its own, as the pool is shared. What it
        // takes and clears must leave the pool usable for the first list, which is filled last.
        Assert.Equal("nil", _panel.Scripts.Run("""
            list:ClearCells()
            copy = view:GetComponent('LoopVerticalScrollRect')
            copy.prefabSource:SetCellbackGetPrefabNameByIndex(function() return 'row' end)
            copy.totalCount = 100
            copy:RefillCells(20)
            copy:ClearCells()
            list.totalCount = 100
            list:RefillCells(50)
            """));
        _panel.Frames();
        Assert.Equal("51-54", Rows());
    }

    [Fact]
    public void ScriptsReachTheLayoutMembers()
    {
        Show();
        Assert.Equal("-1 -1 -1 -1", _panel.Scripts.Run("return ('%d %d %d %d'):format(list.minWidth, list.preferredHeight, list.flexibleWidth, list.layoutPriority)"));
        Assert.Equal("true", _panel.Scripts.Run("return list:IsActive()"));
        Assert.Equal("nil", _panel.Scripts.Run("list:CalculateLayoutInputHorizontal() list:SetLayoutHorizontal() list:SetLayoutVertical() list:Rebuild(RebuildStage.PostLayout) list:LayoutComplete()"));
    }

    /// <summary>Whatever the player does, cells fill the view and show what belongs there.</summary>
    [Theory]
    [InlineData("LoopVerticalScrollRect", false)]
    [InlineData("LoopVerticalScrollRect", true)]
    [InlineData("LoopHorizontalScrollRect", false)]
    public void CellsFollowTheView(string type, bool reverse)
    {
        Show(type, reverse);
        _panel.Scripts.Run("list.totalCount = 1000; list:RefillCells(0)");
        bool isVertical = type.Contains("Vertical");
        // Where the hand goes to bring on later rows: up in a vertical list, left in a horizontal
        // one. A reversed list starts at its last row, so there the hand goes the other way.
        Vector2 forward = isVertical ? new(0f, 70f) : new(-70f, 0f);
        int firstRow = reverse ? 999 : 0;
        float start = Place(firstRow);
        for (int i = 0; i < 8; i++)
        {
            _panel.Press(0f, 0f);
            Vector2 hand = reverse ? -forward : forward;
            // The first 14 units get the drag going and are not measured. The next move is 70
            // longer, more than a row of 50, so cells come and go while the measured row has to
            // follow the hand.
            _panel.MoveTo(hand.X * 0.2f, hand.Y * 0.2f);
            int row = RowOf(CellsInView().ElementAt(2));
            float before = Place(row);
            _panel.MoveTo(hand.X * 1.2f, hand.Y * 1.2f);
            Assert.Equal(70f, MathF.Abs(Place(row) - before), 1);
            AssertFilled();
            _panel.Release();
            // Without this the list could glide on into the next round and spoil its measurement.
            _list.StopMovement();
        }
        Assert.InRange(_list.content!.ChildCount, 4, 8);
        for (int i = 0; i < 30; i++)
        {
            // Turns back to where the list started, which takes the other sign if it is reversed
            // or horizontal. The frames after the loop let it come to rest there.
            _panel.Feed(InputEvent.WheelTurned(new(0f, isVertical && !reverse ? 3f : -3f)));
            AssertFilled();
        }
        _panel.Frames(60);
        Assert.Equal(start, Place(firstRow), 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ListGlidesToARowAndStopsAtItsEnd(bool reverse)
    {
        Show(reverse: reverse);
        _panel.Scripts.Run("list.totalCount = 100; list:RefillCells(0)");
        _panel.Scripts.Run("list:SrollToCell(40, 2000)");
        _panel.Frames(5);
        AssertFilled();
        _panel.Frames(100);
        // Row 40, counted from 0, is 41 here. It comes to lie at the edge the list starts from:
        // the top, or the bottom if reversed, where it is the last of 38-41.
        Assert.Equal(reverse ? "38-41" : "41-44", Rows());
        _panel.Scripts.Run($"list:SrollToCell({(reverse ? 1 : 98)}, 5000)");
        _panel.Frames(100);
        Assert.Equal(reverse ? "1-4" : "97-100", Rows());
        AssertFilled();
    }

    /// <summary>Scripts listen to the buttons of a cell as soon as it is made, when no list has it yet.</summary>
    [Fact]
    public void ListIsDraggedByTheButtonsOfItsCells()
    {
        Show();
        // The template gets its button before InitPool, so that cells made from it have one. The
        // new PoolObjectCreateLuaObj calls the one from Show first, without which no rows would be
        // noted.
        _panel.Scripts.Run("""
            template:AddComponent('Image')
            template:AddComponent('Button')
            local create = PoolObjectCreateLuaObj
            function PoolObjectCreateLuaObj(name, object) create(name, object) open(object.GameObject, { onClick = note }) end
            list.prefabSource:InitPool(template, 'buttons', 1)
            list.prefabSource:SetCellbackGetPrefabNameByIndex(function() return 'buttons' end)
            list.totalCount = 100
            list:RefillCells(0)
            """);
        _panel.Click(0f, 30f);
        Assert.Equal("me buttons", _panel.Heard);
        _panel.Press(0f, 30f);
        _panel.MoveTo(0f, 60f);
        _panel.MoveTo(0f, 90f);
        // 96 rows of 50 lie outside the view, 4800 in all. The last move alone, 30, is 0.00625 of
        // that, so the lower limit holds even if the first move only starts the drag.
        Assert.InRange(_list.verticalNormalizedPosition, 0.005f, 1f);
    }

    [Fact]
    public void PositionCountsAllRowsAndDistantPlacesAreReachedAtOnce()
    {
        Show();
        Assert.Equal(0.5f, _list.verticalNormalizedPosition);
        _panel.Scripts.Run("list.totalCount = 100000; list:RefillCells(0)");
        Assert.Equal(0f, _list.verticalNormalizedPosition);
        foreach (float value in (float[])[0.5f, 1f, 0.25f, 0f])
        {
            _list.verticalNormalizedPosition = value;
            _panel.Frames();
            Assert.Equal(value, _list.verticalNormalizedPosition, 4);
            // Four of the 100000 rows are in the view, so position 1 puts row 99996 first and 0.25
            // row 24999, give or take two.
            Assert.InRange(Seen(), value * 99996f - 2f, value * 99996f + 2f);
            AssertFilled();
        }
        Assert.InRange(_panel.Scripts.Run("return made") is { } made ? int.Parse(made) : 0, 4, 60);
    }

    /// <summary>
    /// The hand pulls the list 100 past its start. Free follows all the way and stays there,
    /// Clamped doesn't give, and Elastic gives 43.14, or half of that with a rubberScale of 0.5,
    /// and goes back when released.
    /// </summary>
    [Theory]
    [InlineData(ScrollMovement.Elastic, 1f, 43.14f, 0f)]
    [InlineData(ScrollMovement.Elastic, 0.5f, 21.57f, 0f)]
    [InlineData(ScrollMovement.Clamped, 1f, 0f, 0f)]
    [InlineData(ScrollMovement.Free, 1f, 100f, 100f)]
    public void ListGivesWayAtItsEnds(ScrollMovement movement, float rubberScale, float pulled, float released)
    {
        Show();
        (_list.movementType, _list.rubberScale, _list.inertia) = (movement, rubberScale, false);
        _panel.Scripts.Run("list.totalCount = 100; list:RefillCells(0)");
        float start = Place(0);
        _panel.Press(0f, 50f);
        // This move gets the drag going; what counts is the way from 30 to -70.
        _panel.MoveTo(0f, 30f);
        _panel.MoveTo(0f, -70f);
        Assert.Equal(pulled, start - Place(0), 1);
        _panel.Release();
        _panel.Frames(100);
        Assert.Equal(released, start - Place(0), 1);
    }

    [Fact]
    public void ScrollbarStandsForTheWholeList()
    {
        Show();
        Scrollbar bar = new GameObject("bar", typeof(Scrollbar)).GetComponent<Scrollbar>()!;
        bar.Transform.SetParent(_list.Transform);
        (_list.verticalScrollbar, _list.verticalScrollbarVisibility) = (bar, ScrollbarVisibility.AutoHide);
        _panel.Scripts.Run("list.totalCount = 100; list:RefillCells(0)");
        _panel.Frames();
        Assert.Equal(0.04f, bar.Size, 3);
        Assert.Equal(0f, bar.Value, 3);
        // 96 rows lie beyond the view, and half of them is 48, so row 49 becomes the first.
        bar.Value = 0.5f;
        _panel.Frames();
        Assert.Equal("49-52", Rows());
        _panel.Scripts.Run("list:SrollToCell(99, 9000)");
        _panel.Frames(100);
        Assert.Equal(1f, bar.Value, 3);
        _panel.Scripts.Run("list.totalCount = 2; list:RefillCells(0)");
        _panel.Frames();
        Assert.False(bar.GameObject.ActiveSelf);
    }

    [Fact]
    public void GridHasSeveralCellsInALine()
    {
        Show(layout: """{ "type": "GridLayoutGroup", "CellSize": [50, 50], "Constraint": "FixedColumnCount", "ConstraintCount": 3 }""");
        _panel.Scripts.Run("list.totalCount = 100; list:RefillCells(0)");
        Assert.Equal("1-12", Rows());
        _panel.Scripts.Run("list:RefillCellsFromEnd(1)");
        Assert.Equal("88-99", Rows());
        _panel.Scripts.Run("list:SrollToCell(30, 3000)");
        _panel.Frames(100);
        Assert.Equal("31-42", Rows());
    }

    /// <summary>While lines come and go at both ends, the first cell of a line stays the first.</summary>
    [Theory]
    [InlineData("LoopVerticalScrollRect", "FixedColumnCount")]
    [InlineData("LoopHorizontalScrollRect", "FixedRowCount")]
    public void CellsOfAGridStayInTheirLines(string type, string constraint)
    {
        // Two cells to a line make eight in the view. Row 20 begins a line, so 21 lies beside it
        // and 22 a line of 50 further on; taking away or adding a single cell at the front would
        // break up these pairs.
        Show(type, layout: $$"""{ "type": "GridLayoutGroup", "CellSize": [50, 50], "Constraint": "{{constraint}}", "ConstraintCount": 2 }""");
        _panel.Scripts.Run("list.totalCount = 100; list:RefillCells(0); list:SrollToCell(20, 1000)");
        _panel.Frames(100);
        Assert.Equal("21-28", Rows());
        Assert.Equal(Place(20), Place(21), 1);
        Assert.Equal(50f, MathF.Abs(Place(22) - Place(20)), 1);
    }

    /// <summary>The last line of a grid may not be full; nor may the first that a reversed one is filled from.</summary>
    [Theory]
    [InlineData("list.totalCount = 2; list:RefillCellsFromEnd(0)", "1-2")]
    [InlineData("list.totalCount = 11; list:RefillCellsFromEnd(0)", "1-11")]
    [InlineData("list.totalCount = 100; list:RefillCells(1); list:SrollToCell(0, 5000)", "1-12")]
    [InlineData("list.reverseDirection = true; list.totalCount = 2; list:RefillCells(0)", "1-2")]
    [InlineData("list.reverseDirection = true; list.totalCount = 1; list:RefillCells(0); list.totalCount = 50; list:RefreshCells()", "1-12")]
    public void NoCellOfAGridIsLeftOut(string script, string rows)
    {
        // Totals of 2 and 11 leave a line of three unfilled, and RefillCells(1) starts inside a
        // line, yet scrolling to 0 has to bring the first cell. Growing from 1 to 50 has to
        // complete a line begun with one cell.
        Show(layout: """{ "type": "GridLayoutGroup", "CellSize": [50, 50], "Constraint": "FixedColumnCount", "ConstraintCount": 3 }""");
        Assert.Equal("nil", _panel.Scripts.Run(script));
        _panel.Frames(50);
        Assert.Equal(rows, Rows());
    }

    [Fact]
    public void LowRowsFillAShrunkenList()
    {
        Show();
        _panel.Scripts.Run("""
            local fill = PoolObjectDoFunc
            function PoolObjectDoFunc(self, name, row) fill(self, name, row) self.cell:GetComponent('LayoutElement').PreferredHeight = row > 15 and 50 or 20 end
            list.totalCount = 100
            list:RefillCells(50)
            """);
        _panel.Frames();
        // Four cells of 50 filled the view, but rows up to 15 are only 20 high, so 200 / 20 = 10
        // of them are needed, which gives 6-15.
        _panel.Scripts.Run("list.totalCount = 15; list:RefreshCells()");
        _panel.Frames();
        Assert.Equal("6-15", Rows());
    }

    [Fact]
    public void ScriptsMayChangeTheListFromWithinItsCalls()
    {
        Show();
        // Row 23 is the third that RefillCells(20) fills, so a new fill from 50 begins while the
        // first is still under way, and the later one has to win. The listener also refreshes the
        // list from within its own event.
        _panel.Scripts.Run("""
            events = 0
            list.onValueChanged:AddListener(function() events = events + 1 list:RefreshCells() end)
            local fill = PoolObjectDoFunc
            function PoolObjectDoFunc(self, name, row)
                fill(self, name, row)
                if row == 23 then list:RefillCells(50) end
            end
            list.totalCount = 100
            list:RefillCells(20)
            """);
        _panel.Frames(5);
        Assert.Equal("51-54", Rows());
        AssertFilled();
        _panel.Scripts.Run("events = 0");
        _panel.Frames(5);
        // A list at rest raises no events, so the refresh in the listener doesn't keep itself
        // going.
        Assert.Equal("0", _panel.Scripts.Run("return events"));
    }

    [Fact]
    public void ScriptsNameTheRows()
    {
        Show();
        _panel.Scripts.Run("""
            list.prefabSource:InitPool(template, 'other', 1)
            list.prefabSource:SetCellbackGetPrefabNameByIndex(function(i) return i % 2 == 1 and 'row' or 'other' end)
            list.totalCount = 4
            list:RefillCells(0)
            """);
        // i counts from 1, and a cell bears the name of its pool, not that of the template.
        Assert.Equal(["row", "other", "row", "other"], _list.content!.Children.ToArray().Select(cell => cell.Name));
        // pcall returns false and then the message, which select(2, ...) picks out. The source is
        // passed by hand as the first parameter, so the 5 is param2.
        string? error = _panel.Scripts.Run("return select(2, pcall(list.prefabSource.SetCellbackGetPrefabNameByIndex, list.prefabSource, 5))");
        Assert.StartsWith("SetCellbackGetPrefabNameByIndex  param2 type must be function", error);
    }

    /// <summary>Shows a list of 200 x 200 whose rows are 50 long.</summary>
    private void Show(string type = "LoopVerticalScrollRect", bool reverse = false, string? layout = null)
    {
        bool isVertical = type == "LoopVerticalScrollRect";
        layout ??= $$"""{ "type": "{{(isVertical ? "Vertical" : "Horizontal")}}LayoutGroup", "ChildForceExpandWidth": false, "ChildForceExpandHeight": false }""";
        // The content is held at the edge where the list starts and grows away from it: the top,
        // the bottom if reversed, or the left if horizontal.
        string pivot = isVertical ? reverse ? "[0.5, 0]" : "[0.5, 1]" : "[0, 0.5]";
        _list = _panel.Show($$"""
            { "name": "view", "components": [
                { "type": "RectTransform", "SizeDelta": [200, 200] }, { "type": "Image" },
                { "type": "{{type}}", "Content": "#content", "Horizontal": {{(isVertical ? "false" : "true")}}, "Vertical": {{(isVertical ? "true" : "false")}}, "reverseDirection": {{(reverse ? "true" : "false")}} }],
              "children": [{ "name": "content", "components": [
                { "type": "RectTransform", "id": "content", "AnchorMin": {{pivot}}, "AnchorMax": {{pivot}}, "Pivot": {{pivot}} }, {{layout}},
                { "type": "ContentSizeFitter", "HorizontalFit": "PreferredSize", "VerticalFit": "PreferredSize" }] }] }
            """).GetComponent<LoopScrollRect>()!;
        GameObject template = new("template", typeof(RectTransform), typeof(Engine.UI.Layout.LayoutElement));
        template.GetComponent<Engine.UI.Layout.LayoutElement>()!.PreferredWidth = 50f;
        template.GetComponent<Engine.UI.Layout.LayoutElement>()!.PreferredHeight = 50f;
        _panel.Name(template);
        // rows keeps, by GameObject, the row a cell was last told to show, so rowOf tells what the
        // cell displays and not what the list believes. made counts the cells created, which tests
        // compare with the rows passed.
        _panel.Scripts.Run($$"""
            made, rows = 0, {}
            function PoolObjectCreateLuaObj(name, object) made = made + 1 object:SetLuaObj({ cell = object }) end
            function PoolObjectDoFunc(self, name, row) if name == 'RefreshCell' then rows[self.cell.GameObject] = row end end
            function rowOf(cell) return rows[cell] end
            list = view:GetComponent('{{type}}')
            list.prefabSource:InitPool(template, 'row', 1)
            list.prefabSource:SetCellbackGetPrefabNameByIndex(function() return 'row' end)
            """);
    }

    /// <summary>The rows that are in the view, counted from 1.</summary>
    private string Rows(float halfHeight = 100f)
    {
        int[] rows = [.. CellsInView(halfHeight).Select(cell => RowOf(cell) + 1)];
        Assert.Equal(rows.Order(), rows);
        return rows.Length == 0 ? "" : $"{rows[0]}-{rows[^1]}";
    }

    /// <summary>
    /// Goes by the middle of a cell, so one that sticks out by more than half is left out. The
    /// order is that of the content's children, which Rows relies on to check the sequence.
    /// </summary>
    private IEnumerable<Transform> CellsInView(float halfHeight = 100f)
        => _list.content!.Children.ToArray().Where(cell => MathF.Abs(Middle(cell).X) < 100f && MathF.Abs(Middle(cell).Y) < halfHeight);

    private int Seen() => RowOf(CellsInView().First());

    private int RowOf(Transform cell)
    {
        // Hands the cell over as the Lua global that the script below reads. Lua counts from 1,
        // hence the subtraction; a cell without a noted row gives no number, and the parse fails.
        Client.Lua.LuaHelper.PushObject(_panel.Scripts.L, cell.GameObject);
        Client.Lua.LuaNativeApi.SetGlobal(_panel.Scripts.L, "cell");
        return int.Parse(_panel.Scripts.Run("return rowOf(cell)")!) - 1;
    }

    private Vector2 Middle(Transform cell)
    {
        Vector3 middle = _list.Transform.InverseTransformPoint(cell.TransformPoint(new(((RectTransform)cell).Rect.Center, 0f)));
        return new(middle.X, middle.Y);
    }

    /// <summary>Where a row lies in the view.</summary>
    private float Place(int row)
    {
        // Looks at all cells of the content, also those outside the view; Single fails if none or
        // several of them show the row.
        Vector2 middle = Middle(_list.content!.Children.ToArray().Single(cell => RowOf(cell) == row));
        return _list is LoopVerticalScrollRect ? middle.Y : middle.X;
    }

    private void AssertFilled()
    {
        int[] rows = [.. _list.content!.Children.ToArray().Select(RowOf)];
        Assert.Equal(Enumerable.Range(rows[0], rows.Length), rows);
        // Four rows of 50 fill 200, and one more or less is allowed while the list stands between
        // rows. So this suits only lists of that size with one cell in a line.
        Assert.InRange(CellsInView().Count(), 3, 5);
    }
}
