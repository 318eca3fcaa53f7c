/*
 * Builds the sample game's tables with the packer, parses the resulting bytes into records and
 * checks that ids in one table exist in the next. Read does the building and parsing straight from
 * the repository, while the shop test also passes the mall file through a resource folder. The
 * last test feeds the packer faulty tables and looks at the error text.
 */
using Client.Tests.Core;
using Client.Data.Mall;
using Client.Data.Tables;
using Google.Protobuf;
using Packer;

namespace Client.Tests.Data.Tables;

/// <summary>The tables of the sample game, from their text to the records.</summary>
public sealed class SampleTablesTests : IDisposable
{
    private const string Folder = "data/ConfigBins/Vellum/";

    private readonly ResourceFolder _resources = new();

    public void Dispose() => _resources.Dispose();

    [Fact]
    public void PackedTablesHoldTheirRowsAndReferToEachOther()
    {
        // ToDictionary throws on a repeated key, so this also proves that the ids are unique.
        Dictionary<int, Skill> skills = Read<SkillConfig>().Items.ToDictionary(skill => skill.Id);
        Dictionary<int, SkillCondition> conditions = Read<SkillConditionConfig>().Items.ToDictionary(condition => condition.Id);
        Dictionary<int, Buff> buffs = Read<BuffConfig>().Items.ToDictionary(buff => buff.Id);
        Assert.Equal(0.8f, skills[101].CdTime);
        // 0 stands for no next skill; any other value must be the id of a row. LogicId1 below has
        // no such exception, so every skill needs a condition.
        Assert.All(skills.Values, skill => Assert.True(skill.NextSkill == 0 || skills.ContainsKey(skill.NextSkill)));
        Assert.All(skills.Values, skill => Assert.Contains(skill.LogicId1, conditions));
        Assert.All(conditions.Values, condition => Assert.True(condition.HitBuff1 == 0 || buffs.ContainsKey(condition.HitBuff1)));
        Assert.All(buffs.Values, buff => Assert.Contains(Read<BuffEffectConfig>().Items, effect => effect.Id == buff.EffType1));
    }

    [Fact]
    public void ShopSellsItemsThatExist()
    {
        // The mall reads its file through the client's resource layers, so the repository's copy
        // is put where it looks.
        _resources.Write("Configs/malldata.xml", File.ReadAllText(Repository.PathOf("content/configs/malldata.xml")));
        VXMall mall = VXMall.Create();
        mall.Init();
        HashSet<uint> items = [.. Read<ItemDataConfig>().Items.Select(item => item.ItemId)];
        Assert.NotEmpty(mall.GetCatalogList());
        // An entry whose id matches no mall item has template 0, so this also catches a broken
        // link inside the mall file unless an item 0 exists.
        Assert.All(mall.GetCatalogList().SelectMany(page => page.ItemList), entry => Assert.Contains((uint)entry.ItemTID, items));
    }

    /// <summary>
    /// Each message must name what is at fault: the unknown field, the file with broken JSON, or
    /// the table that has no record type.
    /// </summary>
    [Theory]
    [InlineData("Skill.table.json", """[ { "id": 1, "cooldown": 3 } ]""", "cooldown")]
    [InlineData("Skill.table.json", """[ { "id": 1 """, "Skill.table.json")]
    [InlineData("Pets.table.json", "[]", "Pets")]
    public void FaultyTableIsNamed(string name, string text, string expected)
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        File.WriteAllText(Path.Combine(folder, name), text);
        // The first path is the one inside the game, which must lie in the tables' folder; the
        // second is where the text really is.
        ContentFile file = new(Folder + name, new(Path.Combine(folder, name)));
        Assert.Contains(expected, Assert.Throws<ContentException>(() => TableBuilder.Build(file)).Message);
        Directory.Delete(folder, recursive: true);
    }

    private T Read<T>() where T : class, IMessage<T>, new()
    {
        // The file name follows from the message type: SkillConditionConfig is read from
        // SkillCondition.table.json.
        string path = $"{Folder}{typeof(T).Name.Replace("Config", "")}.table.json";
        T table = new();
        table.MergeFrom(TableBuilder.Build(new(path, new(Repository.PathOf($"content/{path}")))));
        return table;
    }
}
