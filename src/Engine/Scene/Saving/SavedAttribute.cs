namespace Engine.Scene.Saving;

/// <summary>Marks a member that scene files fill and clones copy. Public fields need no mark.</summary>
/// <param name="olderNames">What older files call it, where that is more than another prefix.</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SavedAttribute(params string[] olderNames) : Attribute
{
    public string[] OlderNames => olderNames;
}
