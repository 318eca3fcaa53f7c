namespace Client.Skills.Acts;

/// <summary>The lists of an editor's windows in which an event can stand.</summary>
public enum SkillWinType
{
    All,
    Window1,
    Window2,
}
