namespace Engine.Scene;

/// <summary>What a world owns beside its objects: state that ends with it. One instance a world, made at its first use.</summary>
/// <remarks>Reached by <see cref="World.System{T}"/>; it costs nothing in the frame. Parts with work of their own there are a <see cref="FrameSystem"/>.</remarks>
public abstract class WorldSystem
{
    /// <summary>Runs when the world ends, after its last object has gone: whatever needs disposing of.</summary>
    public virtual void ShutDown() { }
}
