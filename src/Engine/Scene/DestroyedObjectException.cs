namespace Engine.Scene;

/// <summary>Somebody used the scene members of an object whose destruction is complete.</summary>
public sealed class DestroyedObjectException(EngineObject target)
    : InvalidOperationException($"{target.GetType().Name} \"{target.Name}\" has been destroyed");
