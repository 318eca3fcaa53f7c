namespace Engine.Scene.Saving;

/// <summary>Something is wrong at one place of a scene or template file.</summary>
internal sealed class SceneFileException(FileLocation location, string problem) : Exception($"{location}: {problem}");
