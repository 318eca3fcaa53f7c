using System.Globalization;
using NPOI.HSSF.UserModel;
using NPOI.SS.UserModel;

namespace Tools;

/// <summary>Turns the designers' workbooks into texts, which are easier to compare, and back.</summary>
/// <remarks>
/// A text has a line for each column: its name, then a value for each record, "-" for none. Tabs stand between values
/// that hold spaces, "\n" for a new line in one. An empty line begins the next sheet, whose first line may be its name,
/// such as "#res_cfg". Lines that begin with "//" are remarks.
/// </remarks>
public static class WorkbookText
{
    private const string Remark = "//", None = "-";

    public static HSSFWorkbook Read(string text)
    {
        HSSFWorkbook workbook = new();
        foreach (string sheet in text.ReplaceLineEndings("\n").Split("\n\n", StringSplitOptions.RemoveEmptyEntries))
        {
            string[] lines = [.. sheet.Split('\n').Where(static line => line != "" && !line.StartsWith(Remark, StringComparison.Ordinal))];
            if (lines is [['#', ..] name, ..])
                Fill(workbook.CreateSheet(name), lines[1..]);
            else
                Fill(workbook.CreateSheet(), lines);
        }
        return workbook;
    }

    /// <param name="sheet">The only one of its workbook.</param>
    /// <param name="old">An earlier text of it, whose remarks stay.</param>
    public static string Write(ISheet sheet, string old)
    {
        DataFormatter formatter = new();
        string[][] columns =
        [
            .. (sheet.GetRow(Workbook.HeaderRow)?.Cells ?? []).Select(head => (string[])
            [
                formatter.TextOf(head),
                .. Enumerable.Range(Workbook.FirstDataRow, Math.Max(0, sheet.LastRowNum + 1 - Workbook.FirstDataRow))
                    .Select(row => formatter.TextOf(sheet.GetRow(row)?.GetCell(head.ColumnIndex)) is { Length: > 0 } value ? value.Replace("\n", "\\n") : None),
            ]),
        ];
        int[] widths = [.. Enumerable.Range(0, columns.Select(static column => column.Length).DefaultIfEmpty().Max()).Select(record => columns.Max(column => column[record].Length))];
        IEnumerable<string> lines = columns.Select(column => Array.Exists(column, static value => value.Contains(' '))
            ? string.Join('\t', column)
            : string.Join("  ", column.Select((value, record) => value.PadRight(widths[record]))).TrimEnd());
        return string.Join('\n', old.Split('\n').TakeWhile(static line => line.StartsWith(Remark, StringComparison.Ordinal)).Concat(lines)) + "\n";
    }

    private static void Fill(ISheet sheet, IEnumerable<string> lines)
    {
        foreach ((int column, string line) in lines.Index())
        {
            string[] words = line.Split(line.Contains('\t') ? '\t' : ' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            RowAt(sheet, Workbook.HeaderRow).CreateCell(column).SetCellValue(words[0]);
            foreach ((int record, string value) in words.Skip(1).Index())
            {
                if (value == None)
                    continue;
                ICell cell = RowAt(sheet, Workbook.FirstDataRow + record).CreateCell(column);
                if (double.TryParse(value, NumberStyles.Float, null, out double number))
                    cell.SetCellValue(number);
                else
                    cell.SetCellValue(value.Replace("\\n", "\n"));
            }
        }
    }

    private static IRow RowAt(ISheet sheet, int index) => sheet.GetRow(index) ?? sheet.CreateRow(index);
}
