namespace Tools.SkillPreview;

/// <summary>Reads the designers' workbooks, so that skills can be tried before their tables are made. Main thread only.</summary>
public sealed class SkillExcelLoader : WorldSystem
{
    private static readonly (string File, Type Record, int Sheet)[] Sheets =
    [
        ("Skill.xls", typeof(SkillData), 0),
        ("Skill.xls", typeof(SkillNoteData), 1),
        ("SkillCondition.xls", typeof(SkillConditionData), 0),
        ("Buff.xls", typeof(SkillBuffData), 0),
        ("技能召唤物.xls", typeof(SkillSummonedData), 0),
        ("G-怪物总表.xls", typeof(MonsterSheetData), 0),
        ("ResPathConfig.xls", typeof(ResPathSheetData), 0),
    ];

    private readonly Dictionary<Type, OrderedDictionary<int, SkillDataBase>> _tables = [];
    private bool _isLoaded;

    /// <summary>Reads the workbooks at its first use.</summary>
    public static SkillExcelLoader Instance
    {
        get
        {
            SkillExcelLoader loader = World.Current.System<SkillExcelLoader>();
            loader.Load();
            return loader;
        }
    }

    /// <summary>Reads every sheet, once. One that is missing is logged and gives an empty table.</summary>
    public void Load()
    {
        if (_isLoaded)
            return;
        foreach ((string file, Type record, int sheet) in Sheets)
            _tables[record] = ReadTable(Workbook.PathOf(file), record, sheet);
        _isLoaded = true;
    }

    /// <summary>The record with an id; none when it or its table is missing.</summary>
    public T? GetData<T>(int id) where T : SkillDataBase
        => _tables.TryGetValue(typeof(T), out var table) && table.TryGetValue(id, out SkillDataBase? record) ? record as T : null;

    /// <summary>All records of a table in their order; none when there is no such table.</summary>
    public List<T>? GetAll<T>() where T : SkillDataBase
        => _tables.TryGetValue(typeof(T), out var table) ? [.. table.Values.OfType<T>()] : null;

    private static OrderedDictionary<int, SkillDataBase> ReadTable(string path, Type record, int sheet)
    {
        OrderedDictionary<int, SkillDataBase> table = [];
        if (Workbook.OpenSheet(path, sheet) is not { } cells)
            return table;
        foreach (SkillDataBase row in new SkillSheet(cells, path).ReadRecords(record))
            table[row.id] = row; // of two with the same id the later counts
        return table;
    }
}
