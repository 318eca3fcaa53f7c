namespace Client.Actors.Behaviours;

/// <summary>What somebody on patrol does.</summary>
public enum PatrolState
{
    Idle = 0,
    Move = 1,
}
