namespace Tools.SkillPreview;

/// <summary>What the designers call a column, for tools that show records.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LabelAttribute(string label) : Attribute
{
    public string GetLabel() => label;
}
