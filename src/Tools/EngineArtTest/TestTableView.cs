using Client.UI.Lists;
using Engine.UI.Elements;

namespace Tools.EngineArtTest;

/// <summary>Fills the table on its object with a hundred cells.</summary>
public sealed class TestTableView : ScriptComponent
{
    private const int CellCount = 100;

    private UITableView? _table;

    /// <summary>The template of a cell, with a text somewhere in it.</summary>
    public GameObject? cellPrefab;

    public override void OnStart() => InitTable();

    public void InitTable()
    {
        _table = GetComponent<UITableView>();
        _table?.SetCellByIndexCallback(CellAtIndex);
        _table?.Reload(CellCount, keepPosition: true);
    }

    public UITableViewCell? CellAtIndex(int index)
    {
        UITableViewCell? cell = _table?.GetReUseCell() ?? cellPrefab?.Clone().GetComponent<UITableViewCell>();
        if (cell is null)
            return null;
        cell.index = index;
        cell.GetComponentInChildren<Text>()?.Content = $"cell_{index}";
        return cell;
    }
}
