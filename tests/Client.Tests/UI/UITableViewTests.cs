/*
 * Checks which cells a UITableView keeps for its view and that it uses freed cells again. Show
 * builds the table in a scripted panel and hands it a callback that supplies cells; a test then
 * calls Reload and runs frames before it looks. Shown turns the cells that exist into a text such
 * as "0-14". Show must come first, since the other helpers read the table it stores.
 */
using Client.UI.Lists;
using Engine.UI;

namespace Client.Tests.UI;

public sealed class UITableViewTests : IDisposable
{
    private readonly ScriptedPanel _panel = new();
    private UITableView _table = null!;
    private int _made;

    public void Dispose() => _panel.Dispose();

    [Theory]
    [InlineData("UpperLeft", 0f)]
    [InlineData("UpperCenter", 50f)]
    public void CellsLieInLines(string alignment, float offset)
    {
        Show(alignment: alignment);
        _table.Reload(100, keepPosition: true);
        _panel.Frames();
        // 100 cells at three to a line make 34 lines, the last with a single cell, and 34 x 50 is
        // 1700.
        Assert.Equal(1700f, Content.Rect.Height);
        // Cell 4 is the second cell of the second line, hence 100, -50. Centring halves the spare
        // width, 400 - 300, and adds 50 to x.
        Assert.Equal(new(100f + offset, -50f), _table.GetCellWithIndex(4)!.cacheTransform.AnchoredPosition);
        Assert.Equal("0-14", Shown()); // and a line that little scrolling brings into view
        Assert.Null(_table.GetCellWithIndex(99));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void CellsComeAndGoWithTheView(bool isHorizontal)
    {
        Show(isHorizontal);
        _table.Reload(100, keepPosition: false);
        _panel.Frames();
        string top = Shown();
        Scroll(15f);
        Assert.Equal(top, Shown()); // too little
        Scroll(155f);
        Assert.Equal(isHorizontal ? "3-17" : "6-23", Shown());
        _table.SetToBot();
        _panel.Frames();
        Assert.EndsWith("-99", Shown());
        _table.GoTo(30);
        _panel.Frames();
        Assert.StartsWith("27-", Shown()); // one line is ready before the view
        _table.SetToTop();
        _panel.Frames();
        Assert.Equal(top, Shown());
        // The whole walk may make no more than 18 cells, so cells that leave the view have to be
        // used again.
        Assert.InRange(_made, 12, 18);
    }

    [Fact]
    public void FreedCellsAreHandedOutOnce()
    {
        Show();
        // The callback's 2 wins over the 100 given to Reload, so Reset later frees exactly two
        // cells.
        _table.SetTotalCellCallback(() => 2);
        _table.Reload(100, keepPosition: false);
        _panel.Frames();
        Assert.Equal("0-1", Shown());
        _table.Reset();
        Assert.NotSame(_table.GetReUseCell(), _table.GetReUseCell());
        Assert.Null(_table.GetReUseCell());
    }

    private RectTransform Content => _table.scrollRect!.Content!;

    /// <summary>Shows a table of 400 x 200 with three cells of 100 x 50 in a line.</summary>
    private void Show(bool isHorizontal = false, string alignment = "UpperLeft")
    {
        _table = _panel.Show($$"""
            { "name": "view", "components": [
                { "type": "RectTransform", "SizeDelta": [400, 200] },
                { "type": "ScrollRect", "Content": "#content", "Horizontal": {{(isHorizontal ? "true" : "false")}}, "Vertical": {{(isHorizontal ? "false" : "true")}} }, { "type": "UITableView" }],
              "children": [{ "name": "content", "components": [
                { "type": "RectTransform", "id": "content", "AnchorMin": [0, 1], "AnchorMax": [0, 1], "Pivot": [0, 1] },
                { "type": "GridLayoutGroup", "CellSize": [100, 50], "Constraint": "FixedColumnCount", "ConstraintCount": 3, "ChildAlignment": "{{alignment}}" }] }] }
            """).GetComponent<UITableView>()!;
        _table.SetCellByIndexCallback(index =>
        {
            UITableViewCell cell = _table.GetReUseCell() ?? new GameObject($"cell {_made++}", typeof(UITableViewCell)).GetComponent<UITableViewCell>()!;
            cell.index = index;
            return cell;
        });
    }

    private void Scroll(float distance)
    {
        // The content moves against the scrolling: left is a negative x, up is a positive y.
        Content.AnchoredPosition = _table.scrollRect!.Horizontal ? new(-distance, 0f) : new(0f, distance);
        _panel.Frames();
    }

    private string Shown()
    {
        // With no cell at all, shown[0] below throws, so an empty table fails the test too.
        int[] shown = [.. Enumerable.Range(0, 100).Where(index => _table.GetCellWithIndex(index) is not null)];
        Assert.All(shown, index => Assert.Equal(index, _table.GetCellWithIndex(index)!.index));
        Assert.Equal(Enumerable.Range(shown[0], shown.Length), shown);
        return $"{shown[0]}-{shown[^1]}";
    }
}
