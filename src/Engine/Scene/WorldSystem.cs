namespace Engine.Scene;

/// <summary>A part of the engine with its own places in the frame, such as physics or drawing; one instance a world.</summary>
public abstract class WorldSystem
{
    public virtual void BeginFrame() { }

    /// <summary>Runs after the components' fixed calls.</summary>
    public virtual void FixedStep(float seconds) { }

    /// <summary>Runs between frame calls and late calls.</summary>
    public virtual void Animate() { }

    /// <summary>Runs after all late calls: layout and meshes of the user interface.</summary>
    public virtual void LayOut() { }

    public virtual void Render() { }

    /// <summary>Runs when the world ends.</summary>
    public virtual void ShutDown() { }

    /// <summary>Takes a step for each component; one that fails costs only itself. A step may switch others on and off.</summary>
    private protected static void ForEach<T>(List<T> components, Action<T> step) where T : Component
    {
        for (int i = 0; i < components.Count; i++)
        {
            T component = components[i];
            try
            {
                step(component);
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
        }
    }
}
