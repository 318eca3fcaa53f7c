namespace Engine.Scene.Saving;

/// <summary>Something is wrong at one place of a scene or template file.</summary>
internal sealed class SceneFileException(FilePlace place, string problem) : Exception($"{place}: {problem}");
