/*
 * Checks how Workbook and the DataFormatter calls TextOf and ValueOf read NPOI sheets that the
 * tests build in memory. One test damages the bytes of a written file and opens it through
 * OpenSheet. The others compare the text of plain and formula cells, using an evaluator from
 * FormulasOf: display formats must not leak into values, and results must survive when a linked
 * workbook is out of reach.
 */
using System.Globalization;
using NPOI.HSSF.UserModel;
using NPOI.SS.UserModel;
using Tools;

namespace Client.Tests.Tools;

public sealed class WorkbookTests
{
    [Fact]
    public void ADamagedCellCostsOnlyItself()
    {
        HSSFWorkbook made = new();
        IRow row = made.CreateSheet("sheet").CreateRow(0);
        row.CreateCell(0).SetCellValue(1.5);
        row.CreateCell(1).SetCellValue(2.5);
        using MemoryStream file = new();
        made.Write(file);
        byte[] bytes = file.ToArray();
        int first = bytes.AsSpan().IndexOf<byte>([0x03, 0x02, 14, 0]); // a number: its row, column and style follow
        // Four header bytes, two of row and two of column come first, so offset 9 is the high byte
        // of the style index. The index becomes 0x7F00 or more, far past the styles of this
        // workbook, while the number stays intact.
        bytes[first + 9] = 0x7F;
        string path = Path.GetTempFileName();
        File.WriteAllBytes(path, bytes);

        IRow read = Workbook.OpenSheet(path)!.GetRow(0);
        DataFormatter formatter = new(CultureInfo.InvariantCulture);
        Assert.Equal(["", "2.5"], new[] { 0, 1 }.Select(column => formatter.TextOf(read.GetCell(column))));
        File.Delete(path);
    }

    /// <summary>
    /// The stored value counts, not its display: 0.5 shown as 50% still reads 0.5, and 1.1 * 1600,
    /// which is 1760.0000000000002 as a double, reads 1760. Texts such as 007 keep their
    /// characters.
    /// </summary>
    [Theory]
    [InlineData(1600, "#,##0.00", "1600")]
    [InlineData(0.5, "0%", "0.5")]
    [InlineData(-1600.25, "$#,##0;($#,##0)", "-1600.25")]
    [InlineData(123456789012, "0.00E+00", "123456789012")]
    [InlineData(1.1 * 1600, "General", "1760")]
    [InlineData(7, "@", "7")]
    [InlineData(8, ";;;", "8")]
    [InlineData("007", "General", "007")]
    [InlineData("1,600", "General", "1,600")]
    [InlineData(true, "General", "TRUE")]
    [InlineData("", "General", "")]
    public void NumbersCountHoweverTheyAreShown(object value, string format, string expected)
    {
        HSSFWorkbook workbook = new();
        IRow row = workbook.CreateSheet("sheet").CreateRow(0);
        ICell cell = row.CreateCell(0);
        if (value is string text)
            cell.SetCellValue(text);
        else if (value is bool truth)
            cell.SetCellValue(truth);
        else
            cell.SetCellValue(Convert.ToDouble(value));
        cell.CellStyle = workbook.CreateCellStyle();
        cell.CellStyle.DataFormat = workbook.CreateDataFormat().GetFormat(format);
        // B1 repeats the value through a formula in the same style, so the evaluated path must
        // give the same text as the direct one.
        row.CreateCell(1).SetCellFormula("A1");
        row.GetCell(1).CellStyle = cell.CellStyle;
        IFormulaEvaluator formulas = Workbook.FormulasOf(row.Sheet);
        Assert.Equal(expected, new DataFormatter().ValueOf(cell, formulas));
        if (expected != "")
            Assert.Equal(expected, new DataFormatter().ValueOf(row.GetCell(1), formulas));
    }

    [Fact]
    public void FormulasKnowOtherWorkbooksAsTheyWere()
    {
        HSSFWorkbook other = new(), saved = new();
        IRow source = other.CreateSheet("prices").CreateRow(0), row = saved.CreateSheet().CreateRow(0);
        source.CreateCell(0).SetCellValue(1600);
        source.CreateCell(1).SetCellValue("lantern");
        // The link comes first, since NPOI must know the name other.xls to parse the formulas that
        // use it.
        saved.LinkExternalWorkbook("other.xls", other);
        foreach (string formula in (string[])["[other.xls]prices!A1*2", "VLOOKUP(1600,[other.xls]prices!A1:B1,2,0)", "A1+1", "B1&\"s\""])
            row.CreateCell(row.Cells.Count).SetCellFormula(formula);
        HSSFFormulaEvaluator formulas = new(saved);
        HSSFFormulaEvaluator.SetupEnvironment(["saved.xls", "other.xls"], [formulas, new(other)]);
        row.Cells.ForEach(cell => formulas.EvaluateFormulaCell(cell));
        using MemoryStream file = new();
        saved.Write(file);

        ISheet read = new HSSFWorkbook(new MemoryStream(file.ToArray())).GetSheetAt(0);
        // Only the saved workbook is reopened, so 1600 * 2 = 3200 must come from the result stored
        // in the cell, and A1+1 = 3201 has to build on it.
        Assert.Equal(["3200", "lantern", "3201", "lanterns"], read.GetRow(0).Cells.Select(cell => new DataFormatter().ValueOf(cell, Workbook.FormulasOf(read))));
    }
}
