namespace Client.Skills.Acts.Events;

/// <summary>Whom the lines of a skill join.</summary>
public enum LineMode
{
    /// <summary>The performer and the first target.</summary>
    Single,

    /// <summary>Those two, and the first target with each other one.</summary>
    Fan,

    /// <summary>The performer, the first target, the second one and so on.</summary>
    Chain,
}
