namespace Client.Fx.Playing;

/// <summary>The budget of detail: how many effects of each cost play at once, which scripts read to choose the quality.</summary>
/// <remarks>It only counts; an effect beyond the limit shows all the same. Rows: 0 for middle quality, 1 for high.</remarks>
public sealed partial class FxCacheMan
{
    private const int Rows = 2, Columns = 3;
    private const int NoRow = -1;

    private static readonly int[,] MostOfCost = { { 5, 3, 1 }, { 5, 3, 1 } };
    private static readonly int[,] PlayingOfCost = new int[Rows, Columns];

    /// <summary>The quality that the scripts have chosen; a negative one is ignored.</summary>
    public static int lodLevel
    {
        get;
        set
        {
            if (value < 0)
                return;
            field = value;
            LodIndex = value >= HighLodLevel ? 1 : value >= MidLodLevel ? 0 : NoRow;
        }
    } = 3;

    /// <summary>The quality from which on row 1 of the budget counts. Takes effect when <see cref="lodLevel"/> is set next.</summary>
    public static int HighLodLevel { get; set; } = 3;

    /// <summary>The quality from which on row 0 of the budget counts. Takes effect when <see cref="lodLevel"/> is set next.</summary>
    public static int MidLodLevel { get; set; } = 2;

    /// <summary>The row of the budget that counts now; -1 for none.</summary>
    public static int LodIndex { get; private set; } = 1;

    /// <param name="row">0 or 1.</param>
    /// <param name="column">0 for the cheapest effects to 2 for the dearest.</param>
    public static int GetMaxLodCostLevelCount(int row, int column) => Place(MostOfCost, row, column);

    /// <inheritdoc cref="GetMaxLodCostLevelCount"/>
    public static void SetMaxLodCostLevelCount(int row, int column, int value) => Place(MostOfCost, row, column) = value;

    /// <inheritdoc cref="GetMaxLodCostLevelCount"/>
    public static int GetCurLodCostLevelCount(int row, int column) => Place(PlayingOfCost, row, column);

    /// <inheritdoc cref="GetMaxLodCostLevelCount"/>
    public static void SetCurLodCostLevelCount(int row, int column, int value) => Place(PlayingOfCost, row, column) = value;

    private static ref int Place(int[,] grid, int row, int column)
    {
        if (row is < 0 or >= Rows)
            throw new ArgumentOutOfRangeException(nameof(row), row, "the budget of detail has the rows 0 and 1");
        if (column is < 0 or >= Columns)
            throw new ArgumentOutOfRangeException(nameof(column), column, "the budget of detail has the columns 0 to 2");
        return ref grid[row, column];
    }
}
