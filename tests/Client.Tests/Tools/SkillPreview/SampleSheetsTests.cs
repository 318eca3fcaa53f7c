using Client.Skills.Acts;
using Engine.Assets;
using Packer;
using Tools;
using Tools.SkillPreview;

namespace Client.Tests.Tools.SkillPreview;

/// <summary>The sheets that come with the stage for skills.</summary>
public sealed class SampleSheetsTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly string _oldData = AppPaths.Data;

    public void Dispose()
    {
        AppPaths.Data = _oldData;
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void SheetsReferToEachOtherAndToActs()
    {
        AppPaths.Data = Path.Join(_folder, "project/client/data");
        WorkbookBuilder.Refresh(Repository.PathOf("content/workbooks"), Workbook.Folder);
        SkillExcelLoader sheets = new();
        sheets.Load();
        List<SkillData> skills = sheets.GetAll<SkillData>()!;
        List<SkillConditionData> conditions = sheets.GetAll<SkillConditionData>()!;
        List<SkillBuffData> buffs = sheets.GetAll<SkillBuffData>()!;
        List<SkillSummonedData> summoned = sheets.GetAll<SkillSummonedData>()!;

        AssertKnown<SkillData>(skills.Select(skill => skill.next_skill));
        AssertKnown<SkillConditionData>(skills.SelectMany(skill => skill.logic_datas).Where(logic => logic.logic_type_ == SkillLogicData.Hit).Select(logic => logic.logic_id_));
        AssertKnown<SkillSummonedData>(skills.SelectMany(skill => skill.logic_datas).Where(logic => logic.logic_type_ == SkillLogicData.Summon).Select(logic => logic.logic_id_));
        AssertKnown<SkillBuffData>([.. conditions.SelectMany(condition => condition.hit_buff), .. summoned.Select(data => data.ring)]);

        IEnumerable<SkillHitData> hits = conditions.Select(condition => condition.hit_data).Concat(buffs.Select(buff => buff.hit_data));
        string[] acts = [
            .. skills.Select(skill => skill.magic_performance_id), .. buffs.Select(buff => buff.buff_effect),
            .. hits.SelectMany(hit => new[] { hit.am_beaten, hit.am_beaten_eff }), .. summoned.SelectMany(data => new[] { data.eff_keep, data.eff_destroy })];
        Assert.All(acts.Where(act => act != ""), act => Assert.NotEmpty(SkillActFactory.LoadActFile(Repository.PathOf($"content/SkillConfig/{act}.txt"))!.Events));

        void AssertKnown<T>(IEnumerable<int> ids) where T : SkillDataBase
            => Assert.All(ids.Where(id => id != 0), id => Assert.NotNull(sheets.GetData<T>(id)));
    }
}
