using Engine;
using Engine.Assets;
using NPOI.SS.UserModel;

namespace Tools.TouchTest;

/// <summary>The artists' sheet of what models do when they are touched. Its first five rows are for remarks.</summary>
/// <remarks>Columns: the id, the parts and their acts, both with "|" between them, a remark, the model.</remarks>
/// <param name="path">Its file, for messages.</param>
internal sealed class TouchSheet(ISheet sheet, string path)
{
    private const int FirstRow = 5, IdColumn = 0, PartsColumn = 1, ActsColumn = 2, ModelColumn = 4;
    private const char Separator = '|';

    private readonly DataFormatter _formatter = new();
    private readonly IFormulaEvaluator _formulas = sheet.Workbook.GetCreationHelper().CreateFormulaEvaluator();

    /// <summary>Reads all rows into a table by model. One that can't be used is logged, and stays in the sheet as it is.</summary>
    public static void Read(string path, OrderedDictionary<string, TouchAnimRecord> table)
    {
        if (Workbook.OpenSheet(path) is not { } opened)
            return;
        TouchSheet sheet = new(opened, path);
        foreach ((string model, IRow row) in sheet.FindRows())
        {
            OrderedDictionary<string, string> acts = sheet.ReadActs(row);
            table.Add(model, new() { id = int.Parse(sheet.TextOf(row, IdColumn)), modelName = model, partActs = acts, savedActs = acts });
        }
    }

    /// <summary>Writes what has changed since the records were read or saved. All else stays as the sheet has it now: others may have worked on it.</summary>
    /// <returns>Whether the file could be written.</returns>
    public static bool Write(string path, IReadOnlyCollection<TouchAnimRecord> records)
    {
        bool isMade = path.StartsWith(Workbook.Folder, StringComparison.Ordinal); // of a text; else it is the artists' own
        string text = $"workbooks/{Path.GetFileNameWithoutExtension(path)}.txt";
        try
        {
            if ((isMade ? OpenNewest(path, text) : Workbook.OpenSheet(path)) is not { } opened)
                throw new IOException("there is no sheet");
            TouchSheet sheet = new(opened, path);
            OrderedDictionary<string, IRow> rows = sheet.FindRows();
            foreach (TouchAnimRecord record in records)
                sheet.Update(rows, record);
            if (isMade)
                ProjectContent.Save(text, old => WorkbookText.Write(opened, old));
            using MemoryStream content = new(); // last: a workbook that is older than its text is made anew
            opened.Workbook.Write(content);
            SafeFile.Write(path, content.ToArray());
            foreach (TouchAnimRecord record in records)
                record.savedActs = new(record.partActs);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Error Open File : {path} ({error.Message})");
            return false;
        }
    }

    /// <summary>Opens the workbook, or its text when somebody has changed that since.</summary>
    private static ISheet? OpenNewest(string path, string text)
        => ProjectContent.Find(text) is { } source && File.GetLastWriteTimeUtc(source) > File.GetLastWriteTimeUtc(path)
            ? WorkbookText.Read(File.ReadAllText(source)).GetSheetAt(0)
            : Workbook.OpenSheet(path);

    private void Update(OrderedDictionary<string, IRow> rows, TouchAnimRecord record)
    {
        OrderedDictionary<string, string> known = record.savedActs ?? [];
        KeyValuePair<string, string>[] changes = [.. record.partActs.Where(pair => pair.Value != known.GetValueOrDefault(pair.Key, ""))];
        IRow? row = rows.GetValueOrDefault(record.modelName);
        if (changes.Length == 0 && (row is not null || record.savedActs is not null)) // a row that somebody has taken out stays out
            return;
        if (row is null)
        {
            int index = Math.Max(sheet.LastRowNum + 1, FirstRow);
            while (index > FirstRow && (sheet.GetRow(index - 1)?.Cells.TrueForAll(static cell => cell.CellType == CellType.Blank) ?? true))
                index--; // rows may have their borders already
            row = sheet.GetRow(index) ?? sheet.CreateRow(index);
            rows.Add(record.modelName, row);
            CellOf(row, IdColumn).SetCellValue(record.id = rows.Count);
            CellOf(row, ModelColumn).SetCellValue(record.modelName);
            changes = [.. record.partActs]; // the sheet has none of them yet
        }
        OrderedDictionary<string, string> acts = ReadActs(row);
        foreach (string part in known.Keys.Except(record.partActs.Keys)) // which the model no longer has
            acts.Remove(part);
        foreach (string part in record.partActs.Keys)
            acts.TryAdd(part, "");
        foreach ((string part, string act) in changes)
            acts[part] = act;
        SetText(row, PartsColumn, string.Join(Separator, acts.Keys));
        SetText(row, ActsColumn, string.Join(Separator, acts.Values));
        _formulas.ClearAllCachedResultValues(); // those of other rows may refer to this one
    }

    /// <summary>The rows that can be used, by model.</summary>
    private OrderedDictionary<string, IRow> FindRows()
    {
        OrderedDictionary<string, IRow> found = [];
        for (int index = FirstRow; index <= sheet.LastRowNum; index++)
        {
            if (sheet.GetRow(index) is not { } row || TextOf(row, ModelColumn) is not { Length: > 0 } model)
                continue;
            if (!int.TryParse(TextOf(row, IdColumn), out _))
                Log.Error($"{path}, row {index + 1}: \"{TextOf(row, IdColumn)}\" is no id");
            else if (!found.TryAdd(model, row))
                Log.Error($"{path}, row {index + 1}: the model {model} is there already");
        }
        return found;
    }

    private OrderedDictionary<string, string> ReadActs(IRow row)
    {
        OrderedDictionary<string, string> found = [];
        string[] parts = TextOf(row, PartsColumn).Split(Separator), acts = TextOf(row, ActsColumn).Split(Separator);
        if (parts.Length != acts.Length)
            return found;
        foreach ((string part, string act) in parts.Zip(acts))
        {
            if (part != "" && !found.TryAdd(part, act))
                Log.Error($"{path}, row {row.RowNum + 1}: {part} is there twice");
        }
        return found;
    }

    private string TextOf(IRow row, int column) => _formatter.TextOf(row.GetCell(column), _formulas);

    private static ICell CellOf(IRow row, int column) => row.GetCell(column) ?? row.CreateCell(column);

    private static void SetText(IRow row, int column, string text)
    {
        ICell cell = CellOf(row, column);
        cell.SetCellType(CellType.String); // no longer a formula
        cell.SetCellValue(text);
    }
}
