namespace Client.Update.Panels;

/// <summary>How a store brings the new version.</summary>
public enum UpdateTypeChoice
{
    None = 0,
    Common = 1,

    /// <summary>By way of the store's own program, which loads less.</summary>
    Save = 2,
}
