namespace Client.Drama.Paths;

/// <summary>A component that content and scripts may name, find and add. Nothing asks anything more of it.</summary>
[ForScripts]
public sealed class CPEPlayerPathFollow : ScriptComponent;
