namespace Client.Drama.Events;

/// <summary>Where the scripts look for other events.</summary>
public enum PlayOtherType
{
    Scene,
    Template,
}
