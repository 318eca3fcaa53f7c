namespace Tools.EngineArtTest;

/// <summary>Marks an object whose assets are looked at for the faults of their compression.</summary>
public sealed class TestCompression : ScriptComponent;
