using Engine.Assets;
using NPOI.HSSF.UserModel;
using NPOI.SS.UserModel;
using Tools.SkillPreview;

namespace Client.Tests.Tools.SkillPreview;

public sealed class SkillExcelLoaderTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly string _oldData = AppPaths.Data;
    private readonly SkillExcelLoader _loader = new();

    public SkillExcelLoaderTests() => AppPaths.Data = Path.Combine(_folder, "project/client/data");

    public void Dispose()
    {
        AppPaths.Data = _oldData;
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void RowsFillRecordsByTheNamesOfTheirColumns()
    {
        Write("Skill.xls",
            ["id", "magic_performance_id", "range_type", "move_type1", "move_type2", "logic_id_12", "cast_stiff_time"],
            [7, "slash", "Fan", 8, 9, 5, "soon"],
            [8, "", 2, 0, "1,5", "(2)", "1,600.00"], // texts
            [7, "later", 1, 26, 0, 6, 400],
            [null, "behind an empty cell"],
            [9]);
        Write("SkillCondition.xls", ["id", "hit_effect_2", "hit_buff3", "beat_dis", "effect_target"], [1, 1, 44, 1.5, 5]);
        _loader.Load();

        Assert.Equal([7, 8], _loader.GetAll<SkillData>()!.Select(skill => skill.id));
        SkillData skill = _loader.GetData<SkillData>(7)!;
        Assert.Equal(("later", RangeShape.Rectangle, 400), (skill.magic_performance_id, skill.range_type, skill.cast_stiff_time));
        Assert.Equal((26, 0, 6), (skill.move_datas[0].move_type, skill.move_datas[1].move_type, skill.logic_datas[11].logic_id_));
        SkillData other = _loader.GetData<SkillData>(8)!;
        Assert.Equal((RangeShape.Circle, 0, -2, 1600), (other.range_type, other.move_datas[1].move_type, other.logic_datas[11].logic_id_, other.cast_stiff_time));

        SkillConditionData condition = _loader.GetData<SkillConditionData>(1)!;
        Assert.Equal([0, 1, 0], condition.hit_effect_);
        Assert.Equal((44, 1.5f, 5), (condition.hit_buff[2], condition.hit_data.beat_dis, (int)condition.hit_data.effect_target));
        var copy = (SkillConditionData)condition.Clone();
        copy.hit_data.beat_dis = copy.hit_buff[2] = 0;
        Assert.Equal((44, 1.5f), (condition.hit_buff[2], condition.hit_data.beat_dis));

        Assert.Empty(_loader.GetAll<SkillBuffData>()!); // its workbook is missing
        Assert.Null(_loader.GetAll<UnknownRecord>());
        Assert.Null(_loader.GetData<UnknownRecord>(1));
    }

    [Fact]
    public void RowThatCannotBeReadCostsOnlyItself()
    {
        Write("技能召唤物.xls", ["id", "is_scene_pos"], [1, "perhaps"], [2, "true"]);
        Write("Skill.xls", ["id", "range_type"], [1, "Triangle"], [2, "Fan"]);
        _loader.Load();
        Assert.Equal([2], _loader.GetAll<SkillSummonedData>()!.Select(summoned => summoned.id));
        Assert.Equal([2], _loader.GetAll<SkillData>()!.Select(skill => skill.id));
    }

    private void Write(string file, string[] columns, params object?[][] rows)
    {
        HSSFWorkbook workbook = new();
        ISheet sheet = workbook.CreateSheet();
        AddRow(3, columns);
        for (int i = 0; i < rows.Length; i++)
            AddRow(5 + i, rows[i]);
        string path = Path.Combine(_folder, "tools/ResConvert/Excel", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using FileStream stream = File.Create(path);
        workbook.Write(stream);

        void AddRow(int index, object?[] cells)
        {
            IRow row = sheet.CreateRow(index);
            for (int column = 0; column < cells.Length; column++)
            {
                if (cells[column] is string text)
                    row.CreateCell(column).SetCellValue(text);
                else if (cells[column] is { } number)
                    row.CreateCell(column).SetCellValue(Convert.ToDouble(number));
            }
        }
    }

    private sealed class UnknownRecord : SkillDataBase;
}
