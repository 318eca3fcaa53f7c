using Engine;
using Engine.Assets;
using NPOI.SS.UserModel;

namespace Tools.TouchTest;

/// <summary>The artists' sheet of what models do when they are touched. Its first five rows are for remarks.</summary>
/// <remarks>Columns: the id, the parts and their acts, both with "|" between them, a remark, the model.</remarks>
internal static class TouchSheet
{
    private const int FirstRow = 5, IdColumn = 0, PartsColumn = 1, ActsColumn = 2, ModelColumn = 4;
    private const char Separator = '|';

    /// <summary>Reads all rows into a table by model. One that can't be used is logged, and stays in the sheet as it is.</summary>
    public static void Read(string path, OrderedDictionary<string, TouchAnimRecord> table)
    {
        if (Workbook.OpenSheet(path) is not { } sheet)
            return;
        for (int row = FirstRow; row <= sheet.LastRowNum; row++)
        {
            if (sheet.GetRow(row) is not { } cells || TextOf(cells, ModelColumn) is not { Length: > 0 } model)
                continue;
            if (!int.TryParse(TextOf(cells, IdColumn), out int id))
                Log.Error($"{path}, row {row + 1}: \"{TextOf(cells, IdColumn)}\" is no id");
            else if (!table.TryAdd(model, new() { id = id, modelName = model, partActs = ReadActs(cells, path), row = row }))
                Log.Error($"{path}, row {row + 1}: the model {model} is there already");
        }
    }

    /// <summary>Writes the records into their rows, new ones below the last.</summary>
    /// <returns>Whether the file could be written.</returns>
    public static bool Write(string path, IEnumerable<TouchAnimRecord> records)
    {
        try
        {
            if (Workbook.OpenSheet(path) is not { } sheet)
                throw new IOException("there is no sheet");
            foreach (TouchAnimRecord record in records)
            {
                if (record.row < 0)
                    record.row = Math.Max(sheet.LastRowNum + 1, FirstRow);
                IRow row = sheet.GetRow(record.row) ?? sheet.CreateRow(record.row);
                CellOf(row, IdColumn).SetCellValue(record.id);
                if (record.partActs.Count > 0)
                {
                    CellOf(row, PartsColumn).SetCellValue(string.Join(Separator, record.partActs.Keys));
                    CellOf(row, ActsColumn).SetCellValue(string.Join(Separator, record.partActs.Values));
                }
                CellOf(row, ModelColumn).SetCellValue(record.modelName);
            }
            ProjectContent.Save($"workbooks/{Path.GetFileNameWithoutExtension(path)}.txt", old => WorkbookText.Write(sheet, old));
            using MemoryStream content = new(); // last: a workbook that is older than its text is made anew
            sheet.Workbook.Write(content);
            SafeFile.Write(path, content.ToArray());
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Error Open File : {path} ({error.Message})");
            return false;
        }
    }

    private static OrderedDictionary<string, string> ReadActs(IRow row, string path)
    {
        OrderedDictionary<string, string> found = [];
        string[] parts = TextOf(row, PartsColumn).Split(Separator), acts = TextOf(row, ActsColumn).Split(Separator);
        if (parts.Length != acts.Length)
            return found;
        foreach ((string part, string act) in parts.Zip(acts))
        {
            if (!found.TryAdd(part, act))
                Log.Error($"{path}, row {row.RowNum + 1}: {part} is there twice");
        }
        return found;
    }

    private static string TextOf(IRow row, int column) => new DataFormatter().TextOf(row.GetCell(column));

    private static ICell CellOf(IRow row, int column) => row.GetCell(column) ?? row.CreateCell(column);
}
