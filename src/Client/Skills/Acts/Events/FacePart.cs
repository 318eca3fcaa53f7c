namespace Client.Skills.Acts.Events;

/// <summary>What of a face an act changes.</summary>
public enum FacePart
{
    Eyes = 1,
    Mouth = 2,

    /// <summary>All of it, to an expression that is known by name.</summary>
    Named = 3,
}
