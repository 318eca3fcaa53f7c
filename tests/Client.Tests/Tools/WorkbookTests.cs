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
        bytes[first + 9] = 0x7F;
        string path = Path.GetTempFileName();
        File.WriteAllBytes(path, bytes);

        IRow read = Workbook.OpenSheet(path)!.GetRow(0);
        DataFormatter formatter = new(CultureInfo.InvariantCulture);
        Assert.Equal(["", "2.5"], new[] { 0, 1 }.Select(column => formatter.TextOf(read.GetCell(column))));
        File.Delete(path);
    }
}
