namespace Tools.SkillPreview.Units;

/// <summary>Somebody to put on the stage.</summary>
public sealed class SkillUnitDesc
{
    public string modelName = "";

    /// <summary>The <see cref="SkillData"/> for each button, from the big one on.</summary>
    public List<int> skillIds = [];

    public string runAction = "@run01";
}
