using System.Xml.Linq;
using Client.Core;
using Client.Core.Files;
using Client.Lua;

namespace Client.Skills.Tables;

/// <summary>The tables of all skills, for the scripts.</summary>
[ForScripts]
public sealed class VXSkillManager
{
    private readonly Dictionary<int, VXSkill> _skills = [];
    private readonly Dictionary<int, VXPerform> _performs = [];
    private readonly Dictionary<int, VXSkillGfx> _gfx = [];
    private readonly Dictionary<int, VXSubObjSkill> _subObjectSkills = [];
    private readonly Dictionary<int, VXPerform> _subObjectPerforms = [];

    public static VXSkillManager Create() => new();

    /// <summary>Reads all files anew. What was read before a failure stays.</summary>
    /// <returns>False when an id stands twice in a table.</returns>
    /// <exception cref="IOException">A file can't be read.</exception>
    /// <exception cref="FormatException">It holds a malformed value.</exception>
    public bool Init()
        => Check(LoadSkills(), "Failed to load skill data")
            && Check(LoadGfx(), "Failed to load skill gfx data")
            && Check(LoadSubObjectSkills(), "Failed to load subobject skill data");

    public VXSkill? GetSkill(int id) => Find(_skills, id, "skill");

    public VXPerform? GetPerform(int id) => Find(_performs, id, "perform");

    public VXPerform? GetSubObjectPerform(int id) => Find(_subObjectPerforms, id, "subobject perform");

    /// <summary>None for 0.</summary>
    public VXSubObjSkill? GetSubObjectSkill(int id) => id == 0 ? null : Find(_subObjectSkills, id, "subobject skill");

    /// <inheritdoc cref="GetSubObjectSkill"/>
    public VXSkillGfx? GetSkillGfx(int id) => id == 0 ? null : Find(_gfx, id, "skill gfx");

    public bool HasSkillGfx(int id) => _gfx.ContainsKey(id);

    private bool LoadSkills()
    {
        _skills.Clear();
        _performs.Clear();
        return ReadRecords("SkillData_1").All(AddSkill) && ReadRecords("SkillData_2").All(AddSkill);
    }

    private bool AddSkill(XElement record)
    {
        int id = record.Int("ID");
        if (!Check(!_skills.ContainsKey(id), $"Failed to add skill, ID: {id}"))
            return false;
        VXSkill skill = SkillFile.ReadSkill(record);
        _skills.Add(id, skill);
        foreach (XElement part in record.Elements())
        {
            switch (part.Name.LocalName)
            {
                case "Perform": AddPerform(skill, part); break;
                case "ChangeSelfPosInfo": SkillFile.ReadDisplacement(skill, part); break;
                case "MoveJumpInfo": skill.SkillMoveJumpInfoList.Add(SkillFile.ReadJump(part)); break;
            }
        }
        return true;
    }

    /// <summary>Skills share the parts that have the same id; only the force belongs to each skill.</summary>
    private void AddPerform(VXSkill skill, XElement part)
    {
        int id = part.Int("ID");
        if (!_performs.TryGetValue(id, out VXPerform? perform))
            _performs.Add(id, perform = SkillFile.ReadPerform(part));
        skill.PerformList.Add(perform);
        skill.PerformCount = skill.PerformList.Count;
        string force = part.Text("Force") ?? throw new FormatException($"part {id} of skill {skill.ID} has no force");
        if (force.Length >= 2)
            skill.ForceParams.Add(force);
        skill.TTL += perform.TTL;
    }

    private bool LoadGfx()
    {
        _gfx.Clear();
        return ReadRecords("SkillGfxData").All(record => Check(_gfx.TryAdd(record.Int("ID"), SkillFile.ReadGfx(record)), "Failed to add existed skill gfx"));
    }

    private bool LoadSubObjectSkills()
    {
        _subObjectSkills.Clear();
        _subObjectPerforms.Clear();
        return ReadRecords("SubObjectSkillData_1").All(record =>
        {
            VXSubObjSkill skill = SkillFile.ReadSubObjectSkill(record);
            if (!Check(_subObjectSkills.TryAdd(skill.ID, skill), $"Failed to add subobject skill, ID: {skill.ID}"))
                return false;
            foreach (VXPerform perform in skill.PerformList)
                _subObjectPerforms[perform.ID] = perform;
            return true;
        });
    }

    private static IEnumerable<XElement> ReadRecords(string table)
        => SafeXml.Parse(NativeFileReader.ReadAllText($"Configs/{table}.xml")).Elements();

    private static T? Find<T>(Dictionary<int, T> table, int id, string kind) where T : class
    {
        if (table.TryGetValue(id, out T? found))
            return found;
        Log.Warning($"Failed to get {kind}, ID: {id}\n{LuaHelper.GetTraceback(LuaStateHolder.state!.GetL(), "Lua traceback:")}");
        return null;
    }

    private static bool Check(bool isRight, string warning)
    {
        if (!isRight)
            Log.Warning(warning);
        return isRight;
    }
}
