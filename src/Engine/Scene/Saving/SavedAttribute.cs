namespace Engine.Scene.Saving;

/// <summary>Marks a member that scene files fill and clones copy. Public fields need no mark.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SavedAttribute : Attribute;
