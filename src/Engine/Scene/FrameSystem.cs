namespace Engine.Scene;

/// <summary>A part of the engine with its own places in the frame, such as physics or drawing.</summary>
public abstract class FrameSystem : WorldSystem
{
    public virtual void BeginFrame() { }

    /// <summary>Runs after the components' fixed calls.</summary>
    public virtual void FixedStep(float seconds) { }

    /// <summary>Runs between frame calls and late calls.</summary>
    public virtual void Animate() { }

    /// <summary>Runs after all late calls: layout and meshes of the user interface.</summary>
    public virtual void LayOut() { }

    public virtual void Render() { }
}
