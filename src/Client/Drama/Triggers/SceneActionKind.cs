namespace Client.Drama.Triggers;

/// <summary>What happens when the player enters a place. The scripts know what most of it is.</summary>
public enum SceneActionKind
{
    None,
    Kind1,
    Kind2,
    Kind3,

    /// <summary>Happens each time, also where others happen once.</summary>
    Lasting,

    /// <summary>Happens at a point.</summary>
    AtPoint,

    Kind6,
    Kind7,
}
