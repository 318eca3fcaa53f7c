namespace Engine.Scene.Saving;

/// <summary>Marks a public field that belongs to the running object only: no file fills it, no clone copies it.</summary>
/// <remarks>Older files have entries for such fields, which are passed over.</remarks>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotSavedAttribute : Attribute;
