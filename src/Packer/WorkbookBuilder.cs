using System.Globalization;
using NPOI.HSSF.UserModel;
using NPOI.SS.UserModel;
using Tools;

namespace Packer;

/// <summary>Makes the designers' workbooks from texts, which are easier to compare.</summary>
/// <remarks>
/// A text has a line for each column: its name, then a value for each record, "-" for none. Tabs stand between values
/// that hold spaces, "\n" for a new line in one. An empty line begins the next sheet, whose first line may be its name,
/// such as "#res_cfg". Lines that begin with "//" are remarks.
/// </remarks>
public static class WorkbookBuilder
{
    /// <summary>Makes the workbooks whose texts are newer, so that edited ones stay.</summary>
    public static void Refresh(string source, string target)
    {
        Directory.CreateDirectory(target);
        foreach (string text in Directory.EnumerateFiles(source, "*.txt"))
        {
            string workbook = Path.Join(target, Path.GetFileNameWithoutExtension(text) + ".xls");
            if (File.GetLastWriteTimeUtc(workbook) >= File.GetLastWriteTimeUtc(text))
                continue;
            using FileStream file = File.Create(workbook);
            Build(File.ReadAllText(text)).Write(file);
        }
    }

    private static HSSFWorkbook Build(string text)
    {
        HSSFWorkbook workbook = new();
        foreach (string sheet in text.ReplaceLineEndings("\n").Split("\n\n", StringSplitOptions.RemoveEmptyEntries))
        {
            string[] lines = [.. sheet.Split('\n').Where(static line => line != "" && !line.StartsWith("//", StringComparison.Ordinal))];
            if (lines is [['#', ..] name, ..])
                Fill(workbook.CreateSheet(name), lines[1..]);
            else
                Fill(workbook.CreateSheet(), lines);
        }
        return workbook;
    }

    private static void Fill(ISheet sheet, IEnumerable<string> lines)
    {
        foreach ((int column, string line) in lines.Index())
        {
            string[] words = line.Split(line.Contains('\t') ? '\t' : ' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            RowAt(sheet, Workbook.HeaderRow).CreateCell(column).SetCellValue(words[0]);
            foreach ((int record, string value) in words.Skip(1).Index())
            {
                if (value == "-")
                    continue;
                ICell cell = RowAt(sheet, Workbook.FirstDataRow + record).CreateCell(column);
                if (double.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out double number))
                    cell.SetCellValue(number);
                else
                    cell.SetCellValue(value.Replace("\\n", "\n"));
            }
        }
    }

    private static IRow RowAt(ISheet sheet, int index) => sheet.GetRow(index) ?? sheet.CreateRow(index);
}
