namespace Engine.WKit.Widgets;

/// <summary>Marks an object that counts for no bounds, with everything below it: a decoration that lists and anchors look past.</summary>
[ForScripts]
public sealed class UINoBounds : ScriptComponent;
