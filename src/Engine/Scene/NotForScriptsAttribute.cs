namespace Engine.Scene;

/// <summary>Marks what scripts don't get: one member, or every member that mentions a type.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class NotForScriptsAttribute : Attribute;
