namespace Engine.Rendering.Lighting;

/// <summary>Marks a place whose surroundings content tools may paint onto shiny surfaces; drawing makes no use of it.</summary>
[ForScripts]
public sealed class ReflectionProbe : Behaviour;
