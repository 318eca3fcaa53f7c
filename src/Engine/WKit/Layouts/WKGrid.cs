using Engine.Scene.Saving;

namespace Engine.WKit.Layouts;

/// <summary>Puts the children into cells of one size, row by row from the upper left.</summary>
[ForScripts]
public sealed class WKGrid : WKContainer
{
    /// <summary>Cells in a row; 0 for one row without end.</summary>
    [Saved]
    public int Columns { get; set; }

    [Saved]
    public float CellWidth { get; set; } = 200f;

    [Saved]
    public float CellHeight { get; set; } = 200f;

    public override void OnStart() => Reposition();

    public override void Reposition()
    {
        int index = 0;
        foreach (Transform child in Transform.Children)
        {
            if (!child.Exists() || !child.GameObject.ActiveSelf)
                continue;
            (int row, int column) = Columns > 0 ? Math.DivRem(index, Columns) : (0, index);
            child.LocalPosition = new(column * CellWidth, -row * CellHeight, child.LocalPosition.Z);
            index++;
        }
    }
}
