namespace Engine.Scene.Saving;

/// <summary>Marks a public field that belongs to the running object only: no file fills it, no clone copies it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotSavedAttribute : Attribute;
