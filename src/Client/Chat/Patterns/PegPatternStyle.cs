namespace Client.Chat.Patterns;

/// <summary>How a match treats a pattern.</summary>
public enum PegPatternStyle
{
    Normal,

    /// <summary>Looks ahead: reads nothing and captures nothing.</summary>
    Predicate,

    /// <summary>Its captors run as soon as it has matched, and a judge may refuse it then.</summary>
    MatchTime,

    /// <summary>Its captor runs when the <see cref="MatchTime"/> pattern around it has matched.</summary>
    MatchTimeCapture,

    /// <summary>Holds the place of a pattern that a judge or captor names during the match.</summary>
    Dynamic,
}
