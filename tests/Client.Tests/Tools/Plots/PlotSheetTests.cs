using Client.Tests.Lua;
using Tools.Plots;

namespace Client.Tests.Tools.Plots;

public sealed class PlotSheetTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _log = new();
    private readonly PlotFiles _files = new();

    public void Dispose()
    {
        _files.Dispose();
        _log.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void MonstersHaveTheirNamesAndModels()
    {
        _files.WriteSheets(
            ("G-怪物表", "#monster_new_cfg\nid 7 x 8 -\ncard_id 3 3 none 3\nname_test 1 1 9 1"),
            ("Y-语言表", "#language_new_cfg\nid\t1\t2\ntext\tOld Tang\tHello there"),
            ("Z-资源表", "#res_cfg\nid 3\nres Models/Fisher.template"));
        PlotDataExporter.LoadTables();
        Assert.Equal([(7, "Models/Fisher.template", "Old Tang", 3), (8, "", "", 0)],
            PlotDataExporter.GetMonsterList().Select(monster => (monster.id, monster.resPath, monster.name, monster.cardId)));
        Assert.Equal("Old Tang", PlotDataExporter.FindMonster(7)!.name);
        Assert.Null(PlotDataExporter.FindMonster(9));
        Assert.Equal(["Hello there", ""], new[] { "2", "3" }.Select(PlotDataExporter.GetLanguageText));
        Assert.Contains("\"x\"", Assert.Single(_log.Errors));
    }

    [Fact]
    public void SheetThatCannotBeReadKeepsItsTable()
    {
        _files.WriteSheets(("sheet", "#a_cfg\nid 1 2\nname one Two"), ("damaged", "#a_cfg\nid 1"));
        PlotDataExporter.LoadSheet(["sheet.xls", "#a_cfg", "name", "id"]);
        PlotDataExporter.LoadSheet(["sheet.xls", "#a_cfg", "id", "title"]);
        PlotDataExporter.LoadSheet(["sheet.xls", "#b_cfg", "id", "name"]);
        PlotDataExporter.LoadSheet(["missing.xls", "#a_cfg", "id", "name"]);
        PlotDataExporter.LoadSheet(["sheet.xls", "#a_cfg"]);
        Assert.Equal(["one", "Two"], PlotDataExporter.GetTable("a_cfg").Select(row => row.Get("name")));
        Assert.Empty(PlotDataExporter.GetTable("b_cfg"));
        Assert.Equal(["读取excel时配置错误", "没有加载表：b_cfg"], _log.Errors.Skip(3));
        Assert.Equal(5, _log.Errors.Count);
    }

    [Fact]
    public void WhatWasNotFoundStaysUnknownUntilTheRowsAreForgotten()
    {
        Assert.Equal("", PlotDataExporter.FindRow("late_cfg", "name", "two", ignoreCase: true).Get("id"));
        _files.WriteSheets(("sheet", "#late_cfg\nid 1 2\nname one Two"));
        PlotDataExporter.LoadSheet(["sheet.xls", "#late_cfg", "id", "name"]);
        Assert.Equal("one", PlotDataExporter.FindRow("late_cfg", "id", "1").Get("name"));
        Assert.Equal("", PlotDataExporter.FindRow("late_cfg", "name", "two", ignoreCase: true).Get("id"));
        PlotDataExporter.ClearRowCache();
        Assert.Equal("2", PlotDataExporter.FindRow("late_cfg", "name", "two", ignoreCase: true).Get("id"));
        Assert.Equal("", PlotDataExporter.FindRow("late_cfg", "id", "1").Get("name")); // ids come with the sheet
    }
}
