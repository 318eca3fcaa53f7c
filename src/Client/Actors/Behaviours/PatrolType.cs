namespace Client.Actors.Behaviours;

/// <summary>Which point somebody on patrol goes to next.</summary>
public enum PatrolType
{
    /// <summary>None: he stays.</summary>
    None = 0,

    Random = 1,
    ThereAndBack = 2,
    Round = 3,
}
