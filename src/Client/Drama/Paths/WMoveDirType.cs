namespace Client.Drama.Paths;

/// <summary>Where one looks on a path.</summary>
public enum WMoveDirType
{
    /// <summary>To the path a little ahead.</summary>
    LookAhead,

    /// <summary>As the points of the path do.</summary>
    PathFrame,

    LookAtTarget,
}
