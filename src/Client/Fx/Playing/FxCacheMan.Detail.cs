namespace Client.Fx.Playing;

/// <summary>The budget of detail: how many effects of each cost play at once, which scripts read to choose the quality.</summary>
/// <remarks>It only counts; an effect beyond the limit shows all the same. Rows: 0 for middle quality, 1 for high.</remarks>
public sealed partial class FxCacheMan
{
    private const int Rows = 2, Columns = 3;
    private const int NoRow = -1;

    /// <summary>The quality that the scripts have chosen; a negative one is ignored.</summary>
    public static int lodLevel
    {
        get => Budget.Level;
        set
        {
            if (value < 0)
                return;
            Budget.Level = value;
            Budget.Row = value >= HighLodLevel ? 1 : value >= MidLodLevel ? 0 : NoRow;
        }
    }

    /// <summary>The quality from which on row 1 of the budget counts. Takes effect when <see cref="lodLevel"/> is set next.</summary>
    public static int HighLodLevel { get => Budget.HighLevel; set => Budget.HighLevel = value; }

    /// <summary>The quality from which on row 0 of the budget counts. Takes effect when <see cref="lodLevel"/> is set next.</summary>
    public static int MidLodLevel { get => Budget.MidLevel; set => Budget.MidLevel = value; }

    /// <summary>The row of the budget that counts now; -1 for none.</summary>
    public static int LodIndex => Budget.Row;

    private static DetailBudget Budget => World.Current.System<DetailBudget>();

    /// <param name="row">0 or 1.</param>
    /// <param name="column">0 for the cheapest effects to 2 for the dearest.</param>
    public static int GetMaxLodCostLevelCount(int row, int column) => Cell(Budget.MostOfCost, row, column);

    /// <inheritdoc cref="GetMaxLodCostLevelCount"/>
    public static void SetMaxLodCostLevelCount(int row, int column, int value) => Cell(Budget.MostOfCost, row, column) = value;

    /// <inheritdoc cref="GetMaxLodCostLevelCount"/>
    public static int GetCurLodCostLevelCount(int row, int column) => Cell(Budget.PlayingOfCost, row, column);

    /// <inheritdoc cref="GetMaxLodCostLevelCount"/>
    public static void SetCurLodCostLevelCount(int row, int column, int value) => Cell(Budget.PlayingOfCost, row, column) = value;

    private static ref int Cell(int[,] grid, int row, int column)
    {
        if (row is < 0 or >= Rows)
            throw new ArgumentOutOfRangeException(nameof(row), row, "the budget of detail has the rows 0 and 1");
        if (column is < 0 or >= Columns)
            throw new ArgumentOutOfRangeException(nameof(column), column, "the budget of detail has the columns 0 to 2");
        return ref grid[row, column];
    }

    private sealed class DetailBudget : WorldSystem
    {
        public readonly int[,] MostOfCost = { { 5, 3, 1 }, { 5, 3, 1 } };
        public readonly int[,] PlayingOfCost = new int[Rows, Columns];
        public int Level = 3;
        public int HighLevel = 3;
        public int MidLevel = 2;
        public int Row = 1;
    }
}
